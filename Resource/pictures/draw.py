#!/usr/bin/env python3
"""Draws pictures from a list and SVG templates.

    draw.py SOURCE FOLDER

SOURCE holds pictures.txt with templates/ and icons/ beside it; what it lacks of those is taken from here.
A picture without a folder in its name becomes a frame of the sprite sheet image/texturepacker.plist, any other a file
of its own; large frames lie in the folder image/texturepacker. Only what changed is drawn again.

A line of pictures.txt is a name, a size, a template and what the template asks for:

    scene_back_icon.png  32x35  icon  icon=chevron-left colour=grey

A name like button_{normal,select}.png stands for several pictures; the template sees which as `state`.
A template is SVG inside a picture of the size w x h. Its first line names what it asks for, with defaults; expressions
stand in braces. Colours go by the names at the head of the list. part(name) puts another template in.
"""

import concurrent.futures
import hashlib
import json
import pathlib
import re
import shlex
import subprocess
import sys
import xml.sax.saxutils

SOURCE = pathlib.Path(sys.argv[1])
HERE = pathlib.Path(__file__).parent
SHEET = "image/texturepacker"
SHEET_WIDTH = 2048
LARGE = 20000  # pixels; each start loads the whole sheet, and of the large frames only those that it shows
GAP = 4  # around each frame of the sheet; a pixel of it belongs to the frame, so that its edges stay solid


def read(name):
    folder = SOURCE if (SOURCE / name).exists() else HERE
    return (folder / name).read_text()


def value_of(text, colours):
    """A number, a colour or a text."""
    if re.fullmatch(r"-?[\d.]+", text):
        return float(text)
    return colours.get(text, text)


def plain(value):
    return f"{value:g}" if isinstance(value, float) else str(value)


def icon(name, x, y, size, colour, stroke=2):
    """An icon of the open set with its middle at (x, y)."""
    svg = read(f"icons/{name}.svg")
    shapes = re.search(r"<svg[^>]*>(.*)</svg>", svg, re.DOTALL)[1].strip()
    paint = f'fill="{colour}"' if 'fill="currentColor"' in svg else (
        f'fill="none" stroke="{colour}" stroke-width="{stroke:g}" stroke-linecap="round" stroke-linejoin="round"')
    scale = size / 24
    return f'<g transform="translate({x - size / 2:g} {y - size / 2:g}) scale({scale:g})" {paint}>{shapes}</g>'


def text(words, x, y, size, colour, anchor="middle", weight=400):
    """A line of text with its middle at the height y."""
    return (f'<text x="{x:g}" y="{y + size * 0.36:g}" font-family="Noto Sans CJK SC" font-size="{size:g}" '
            f'font-weight="{weight:g}" text-anchor="{anchor}" fill="{colour}">'
            f"{xml.sax.saxutils.escape(plain(words))}</text>")


def length(words, size):
    """How long a line of text is, roughly: Chinese characters are square, others half as wide."""
    return size * sum(1 if ord(letter) > 0x2E80 else 0.56 for letter in plain(words))


def fill_template(template, size, given, state, colours, number):
    head, _, body = read(f"templates/{template}.svg").partition("\n")
    defaults = re.fullmatch(r"<!--(.*)-->", head.strip())
    if not defaults:
        raise ValueError(f"{template}.svg: the first line names the parameters")
    asked = dict(word.split("=", 1) for word in shlex.split(defaults[1]))
    unknown = set(given) - set(asked)
    if unknown:
        raise ValueError(f"{template}.svg has no {', '.join(sorted(unknown))}")
    names = {**colours, **{key: value_of(word, colours) for key, word in {**asked, **given}.items()}}
    names.update(w=float(size[0]), h=float(size[1]), state=state, id=f"p{number}",
                 icon=icon, text=text, length=length)

    def evaluate(match):
        return plain(eval(match[1], names))  # of our own templates

    def fill(svg):
        return re.sub(r"\{([^{}]+)\}", evaluate, svg)

    names["part"] = lambda name: fill(read(f"templates/{name}.svg"))
    return fill(body)


def read_list():
    """Each picture: name, (width, height), its SVG."""
    colours, pictures = {}, {}
    for count, line in enumerate(read("pictures.txt").splitlines(), 1):
        words = shlex.split(line, comments=True)
        if not words:
            continue
        try:
            if words[1] == "=":
                colours[words[0]] = words[2]
                continue
            name, size, template, *rest = words
            given = dict(word.split("=", 1) for word in rest)
            width, height = map(int, size.split("x"))
            before, states, after = re.fullmatch(r"([^{]*)(?:{(.*)})?(.*)", name).groups()
            for state in (states or "").split(","):
                drawn = fill_template(template, (width, height), given, state, colours, len(pictures))
                pictures[before + state + after] = ((width, height), drawn)
        except Exception as error:
            sys.exit(f"pictures.txt:{count}: {error}")
    return pictures


def document(size, content):
    return (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" '
            f'width="{size[0]}" height="{size[1]}">{content}</svg>')


def make_sheet(frames):
    """Rows of frames, the highest first; the sheet's SVG and its plist."""
    x = y = row = 0
    drawn, places = [], []
    for name, ((width, height), svg) in sorted(frames.items(), key=lambda frame: (-frame[1][0][1], frame[0])):
        if x + width + GAP > SHEET_WIDTH:
            x, y, row = 0, y + row, 0
        row = max(row, height + GAP)
        left, top = x + GAP // 2, y + GAP // 2
        drawn.append(f'<svg x="{left - 1}" y="{top - 1}" width="{width + 2}" height="{height + 2}" '
                     f'viewBox="-1 -1 {width + 2} {height + 2}">{svg}</svg>')
        places.append(f"<key>{name}</key><dict><key>frame</key>"
                      f"<string>{{{{{left},{top}}},{{{width},{height}}}}}</string></dict>")
        x += width + GAP
    plist = ('<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0"><dict>\n<key>frames</key><dict>\n'
             + "\n".join(places) + "\n</dict>\n<key>metadata</key><dict><key>textureFileName</key>"
             f"<string>{pathlib.Path(SHEET).name}.png</string></dict>\n</dict></plist>\n")
    return document((SHEET_WIDTH, y + row), "\n".join(drawn)), plist


def main():
    folder = pathlib.Path(sys.argv[2])
    pictures = {f"{SHEET}/{name}" if "/" not in name and width * height >= LARGE else name: ((width, height), svg)
                for name, ((width, height), svg) in read_list().items()}
    wanted = {name: document(*picture) for name, picture in pictures.items() if "/" in name}
    frames = {name: picture for name, picture in pictures.items() if "/" not in name}
    if frames:
        wanted[f"{SHEET}.png"], plist = make_sheet(frames)

    state_file = folder / ".drawn.json"
    drawn = json.loads(state_file.read_text()) if state_file.exists() else {}
    for name in set(drawn) - set(wanted):
        (folder / name).unlink(missing_ok=True)
    hashes = {name: hashlib.sha256(svg.encode()).hexdigest() for name, svg in wanted.items()}

    def draw(name):
        if drawn.get(name) == hashes[name] and (folder / name).exists():
            return
        (folder / name).parent.mkdir(parents=True, exist_ok=True)
        subprocess.run(["rsvg-convert", "-o", folder / name], input=wanted[name].encode(), check=True)

    with concurrent.futures.ThreadPoolExecutor(4) as pool:
        list(pool.map(draw, wanted))
    if frames:
        (folder / f"{SHEET}.plist").write_text(plist)
    state_file.write_text(json.dumps(hashes))


if __name__ == "__main__":
    main()
