#!/usr/bin/env python3
"""Draws pictures from lists and SVG templates.

    draw.py SOURCE FOLDER
    draw.py SOURCE --check    draws nothing, and fails on a name that is listed twice

SOURCE holds lists/, templates/ and icons/; what it lacks of the last two is taken from here.
A picture with a folder in its name becomes a file of that name, any other a frame of image/texturepacker.plist. The
sheet itself has the small frames of lists/start.txt; all others lie in the folder image/texturepacker, where the client
finds them on first use. Only what changed is drawn again, and all checkouts share what was drawn once.

A line of a list is a name, a size, a template and what the template asks for:

    scene_back_icon.png  32x35  icon  name=chevron-left colour=grey

A name like button_{normal,select}.png stands for several pictures; the template sees which as `state`. A value like
colour=raised|focus has one choice for each of them; so may the size.
A template is SVG inside a picture of the size w x h. Its first line names what it asks for, with defaults; expressions
stand in braces. Colours go by the names in colours.txt. part(name) puts another template in.
"""

import concurrent.futures
import functools
import hashlib
import json
import os
import pathlib
import re
import shlex
import shutil
import subprocess
import sys
import tempfile
import xml.sax.saxutils

SOURCE = pathlib.Path(sys.argv[1])
HERE = pathlib.Path(__file__).parent
CACHE = pathlib.Path(os.environ.get("XDG_CACHE_HOME", pathlib.Path.home() / ".cache")) / "norva-pictures"
SHEET = "image/texturepacker"
SHEET_LIST = "start.txt"
SHEET_WIDTH = 2048
LARGE = 20000  # pixels; each start loads the whole sheet, and of the large frames only those that it shows
GAP = 4  # around each frame of the sheet; a pixel of it belongs to the frame, so that its edges stay solid


@functools.cache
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
    try:
        svg = read(f"icons/{name}.svg")
    except FileNotFoundError:
        raise ValueError(f"no icon {name}: tools/icon fetches it") from None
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


def fill_template(template, size, given, state, colours, unique):
    head, _, body = read(f"templates/{template}.svg").partition("\n")
    defaults = re.fullmatch(r"<!--(.*)-->", head.strip())
    if not defaults:
        raise ValueError(f"{template}.svg: the first line names the parameters")
    asked = dict(word.split("=", 1) for word in shlex.split(defaults[1]))
    unknown = set(given) - set(asked)
    if unknown:
        raise ValueError(f"{template}.svg has no {', '.join(sorted(unknown))}")
    names = {**colours, **{key: value_of(word, colours) for key, word in {**asked, **given}.items()}}
    names.update(w=float(size[0]), h=float(size[1]), state=state, id=unique,
                 icon=icon, text=text, length=length)

    def evaluate(match):
        return plain(eval(match[1], names))  # of our own templates

    def fill(svg):
        return re.sub(r"\{([^{}]+)\}", evaluate, svg)

    names["part"] = lambda name: fill(read(f"templates/{name}.svg"))
    return fill(body)


def pictures_of(words, colours):
    """What a line stands for: name, (width, height), its SVG."""
    name, sizes, template, *rest = words
    before, states, after = re.fullmatch(r"([^{]*)(?:{(.*)})?(.*)", name).groups()
    states = (states or "").split(",")
    choices = {key: value.split("|") for key, value in (word.split("=", 1) for word in [f"its size={sizes}", *rest])}
    for key, values in choices.items():
        if len(values) not in (1, len(states)):
            raise ValueError(f"{key} has {len(values)} choices for {len(states)} pictures")
    for index, state in enumerate(states):
        name = before + state + after
        given = {key: values[index % len(values)] for key, values in choices.items()}
        size = tuple(map(int, given.pop("its size").split("x")))
        yield name, size, fill_template(template, size, given, state, colours, "p" + digest(name)[:8])


def read_lists():
    """Size and SVG by where each picture goes, and a message for each name that is listed again."""
    rows = (shlex.split(line, comments=True) for line in read("colours.txt").splitlines())
    colours = {row[0]: row[2] for row in rows if row}
    pictures, places, doubles = {}, {}, []
    for file in sorted((SOURCE / "lists").glob("*.txt"), key=lambda file: (file.name != SHEET_LIST, file.name)):
        for count, line in enumerate(file.read_text().splitlines(), 1):
            place = f"{file}:{count}"
            try:
                words = shlex.split(re.sub(r"(^|\s)#.*", "", line))
                for name, size, svg in pictures_of(words, colours) if words else ():
                    if name in places:
                        doubles.append((place, f"{name} is also in {places[name]}"))
                        continue
                    places[name] = place
                    beside = "/" not in name and (file.name != SHEET_LIST or size[0] * size[1] >= LARGE)
                    pictures[f"{SHEET}/{name}" if beside else name] = (size, svg)
            except Exception as error:
                sys.exit(f"{place}: error: {error}")
    return pictures, doubles


def digest(content):
    return hashlib.sha256(content.encode()).hexdigest()


def render(svg, target):
    cached = CACHE / digest(svg)
    if not cached.exists():
        CACHE.mkdir(parents=True, exist_ok=True)
        drawn = subprocess.run(["rsvg-convert"], input=svg.encode(), stdout=subprocess.PIPE)
        if drawn.returncode:
            sys.exit(f"{target}: error: its template gives no valid SVG")
        with tempfile.NamedTemporaryFile(dir=CACHE, delete=False) as file:  # another build may draw the same
            file.write(drawn.stdout)
        os.replace(file.name, cached)
    target.parent.mkdir(parents=True, exist_ok=True)
    shutil.copyfile(cached, target)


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
    checking = sys.argv[2] == "--check"
    pictures, doubles = read_lists()
    for place, message in doubles:
        print(f"{place}: {'error' if checking else 'warning'}: {message}", file=sys.stderr)
    if checking:
        sys.exit(bool(doubles))

    folder = pathlib.Path(sys.argv[2])
    wanted = {name: document(*picture) for name, picture in pictures.items() if "/" in name}
    frames = {name: picture for name, picture in pictures.items() if "/" not in name}
    if frames:
        wanted[f"{SHEET}.png"], plist = make_sheet(frames)

    state_file = folder / ".drawn.json"
    drawn = json.loads(state_file.read_text()) if state_file.exists() else {}
    for name in set(drawn) - set(wanted):
        (folder / name).unlink(missing_ok=True)
    hashes = {name: digest(svg) for name, svg in wanted.items()}

    def draw(name):
        if drawn.get(name) != hashes[name] or not (folder / name).exists():
            render(wanted[name], folder / name)

    with concurrent.futures.ThreadPoolExecutor(4) as pool:
        list(pool.map(draw, wanted))
    if frames:
        (folder / f"{SHEET}.plist").write_text(plist)
    state_file.write_text(json.dumps(hashes))


if __name__ == "__main__":
    main()
