#!/usr/bin/env python3
r"""Joins the texts of a language into the file that the client reads.

    join.py FOLDER strings.xml
    join.py FOLDER --check    writes nothing, and fails on a key that stands twice

The lines of FOLDER/*.txt:

    # a comment
    common_ok = 确定
    two_lines = 第一行\n第二行
    with_spaces = " 分 "
    a_list[] = 低 | 中 | 高
"""

import pathlib
import re
import sys
import xml.etree.ElementTree as xml


def text_of(written):
    written = written.strip()
    if len(written) > 1 and written[0] == written[-1] == '"':
        written = written[1:-1]
    return re.sub(r"\\([n\\])", lambda match: "\n" if match[1] == "n" else "\\", written)


def main():
    folder, target = map(pathlib.Path, sys.argv[1:])
    checking = target.name == "--check"
    resources, places, doubled = xml.Element("resources"), {}, False
    for file in sorted(folder.glob("*.txt")):
        for count, line in enumerate(file.read_text(encoding="utf-8").splitlines(), 1):
            if not line.strip() or line.startswith("#"):
                continue
            place = f"{file}:{count}"
            row = re.fullmatch(r"([^\s=\[]+)(\[\])?\s*=(.*)", line)
            if not row:
                sys.exit(f"{place}: error: expected key = text")
            key, is_list, written = row.groups()
            if places.setdefault((key, is_list), place) != place:
                doubled = True
                print(f"{place}: {'error' if checking else 'warning'}: {key} is also in {places[key, is_list]}",
                      file=sys.stderr)
            elif is_list:
                items = xml.SubElement(resources, "string-array", name=key)
                for item in written.split("|"):
                    xml.SubElement(items, "item").text = text_of(item)
            else:
                xml.SubElement(resources, "string", name=key).text = text_of(written)
    if checking:
        sys.exit(doubled)
    target.parent.mkdir(parents=True, exist_ok=True)
    xml.ElementTree(resources).write(target, encoding="utf-8", xml_declaration=True)


if __name__ == "__main__":
    main()
