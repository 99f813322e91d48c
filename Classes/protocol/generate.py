#!/usr/bin/env python3
"""Turns the schemas of the web API into the classes of namespace ptc.

    generate.py OUTPUT_FOLDER SCHEMA...      in the order in which they may name each other's records

The schema's form, by indentation:

    # What it is for.                        a comment belongs to the record or request that follows
    struct NAME                              a record, also inside records
      int32 id level                         a type and one or more names
      string[] tags                          a list
      int32 kind=3                           a start value
    enum NAME
      NAME_FIRST=1
    request NAME MODULE/ACTION               begins with m, a, deviceid, logintoken; the address is left out when
      string keyword                         the type serves several, or when the sender sets device and login itself
    request NAME bare MODULE/ACTION          begins with m and a only
    request NAME repeatable MODULE/ACTION    may reach the service twice: it only reads, or counts usage
    reply                                    of the request above, after ret and msg; left out when nothing follows
      NAME[] items

For each schema it writes a header, a few sources that compile side by side, and for the tests lists of all requests
and records with a filled example of each record.
"""

import json
import re
import sys
from dataclasses import dataclass, field
from pathlib import Path

SCALARS = {"int32": "int32_t", "int64": "int64_t", "double": "double", "string": "std::string"}
FIELDS_PER_SOURCE = 450
NOTE = "// Generated from {}: change it there.\n"


@dataclass
class Enum:
    name: str
    doc: list
    values: dict = field(default_factory=dict)

    def qualified(self):
        return self.name


@dataclass
class Field:
    type: object  # a key of SCALARS, an Enum or a Record
    name: str
    is_list: bool
    start: str = ""

    def cpp(self):
        element = SCALARS[self.type] if isinstance(self.type, str) else self.type.name
        return f"std::vector<{element}>" if self.is_list else element


@dataclass
class Record:
    name: str
    doc: list
    parent: object = None
    is_request: bool = False
    address: str = ""  # module/action
    repeatable: bool = False
    records: list = field(default_factory=list)
    fields: list = field(default_factory=list)

    def names(self):
        return (self.parent.names() if self.parent else []) + [self.name]

    def qualified(self):
        return "::".join(self.names())

    def path(self):
        return "_".join(self.names())

    def all(self):
        """The records inside this one and itself, each after those that it holds."""
        for record in self.records:
            yield from record.all()
        yield self


class Parser:
    def __init__(self):
        self.known = {}  # the top level of all schemas read so far

    def fail(self, message):
        sys.exit(f"{self.file}:{self.line}: {message}")

    def parse(self, file):
        self.file, self.line = file, 0
        top, doc = [], []
        open_blocks = []  # (indentation, record or enumeration)
        request = None
        for text in file.read_text(encoding="utf-8").splitlines():
            self.line += 1
            indentation = len(text) - len(text.lstrip(" "))
            words = text.split()
            if not words:
                doc = []
                continue
            if words[0].startswith("#"):
                doc.append(text.strip()[1:].strip())
                continue
            while open_blocks and open_blocks[-1][0] >= indentation:
                open_blocks.pop()
            block = open_blocks[-1][1] if open_blocks else None

            marks = words[2:] if words[0] == "request" else []
            if words[0] in ("struct", "request", "enum") and len(words) - len(marks) == 2:
                made = Enum(words[1], doc) if words[0] == "enum" else Record(words[1], doc, block)
                self.check_name(made.name)
                if block is None:
                    if made.name in self.known:
                        self.fail(f"{made.name} exists already")
                    self.known[made.name] = made
                    top.append(made)
                elif words[0] == "struct" and isinstance(block, Record) and not block.is_request:
                    if made.name in block.names() or any(made.name == other.name for other in block.records):
                        self.fail(f"{made.name} exists already around or in {block.qualified()}")
                    block.records.append(made)
                else:
                    self.fail(f"{words[0]} can't stand in here")
                if words[0] == "request":
                    request = made
                    made.is_request = True
                    self.take_marks(made, marks)
                    made.records.append(self.reply(made))
                open_blocks.append((indentation, made))
            elif words == ["reply"] and block is None and request:
                open_blocks.append((indentation, request.records[0]))
                request = None
            elif isinstance(block, Enum):
                for word in words:
                    name, _, value = word.partition("=")
                    if not re.fullmatch(r"-?\d+", value):
                        self.fail(f"{name} needs a value")
                    block.values[name] = value
            elif isinstance(block, Record):
                self.add_fields(block, words)
            else:
                self.fail(f"what is {text.strip()!r}?")
            doc = []
        return top

    def take_marks(self, request, marks):
        names = ["m", "a"] if "bare" in marks else ["m", "a", "deviceid", "logintoken"]
        request.fields = [Field("string", name, False) for name in names]
        request.repeatable = "repeatable" in marks
        addresses = [mark for mark in marks if mark not in ("bare", "repeatable")]
        if len(addresses) > 1 or not all(re.fullmatch(r"\w+/\w+", address) for address in addresses):
            self.fail(f"what is {' '.join(addresses)!r}?")
        request.address = "".join(addresses)

    def reply(self, request):
        record = Record("response", [], request)
        record.fields = [Field("int32", "ret", False), Field("string", "msg", False)]
        return record

    def add_fields(self, record, words):
        is_list = words[0].endswith("[]")
        kind = self.find(record, words[0].removesuffix("[]"))
        if record.is_request and (is_list or kind == "double" or isinstance(kind, Record)):
            self.fail("a query holds only texts and whole numbers")
        if is_list and (kind in ("int64", "double") or isinstance(kind, Enum)):
            self.fail(f"no list of {words[0][:-2]} exists yet")
        if len(words) == 1:
            self.fail("a type without a name")
        for word in words[1:]:
            name, _, start = word.partition("=")
            self.check_name(name)
            if any(name == other.name for other in record.fields):
                self.fail(f"{record.qualified()} has two fields {name}")
            record.fields.append(Field(kind, name, is_list, start))

    def check_name(self, name):
        if not re.fullmatch(r"[A-Za-z]\w*", name):
            self.fail(f"{name!r} is no name")

    def find(self, record, name):
        if name in SCALARS:
            return name
        while record:
            for inner in record.records:
                if inner.name == name:
                    return inner
            record = record.parent
        if name not in self.known or getattr(self.known[name], "is_request", False):
            self.fail(f"no type {name} above")
        return self.known[name]


def comment(doc, indentation):
    return "".join(f"{indentation}/// {line}\n" for line in doc)


def accessors(item, indentation):
    name, cpp = item.name, item.cpp()
    lines = [f"bool has_{name}() const {{ return {name}_.has; }}",
             f"const {cpp}& get_{name}() const {{ return {name}_.value; }}",
             f"{cpp}& get_{name}() {{ return {name}_.fill(); }}" if item.is_list else
             f"void set_{name}(const {cpp}& value) {{ {name}_.set(value); }}"]
    return "".join(f"{indentation}{line}\n" for line in lines)


def special_members(name):
    """Defined once in a source: inlined everywhere they would take most of the build's time."""
    return [f"{name}()", f"{name}(const {name}&)", f"{name}({name}&&) noexcept", f"~{name}()",
            f"{name}& operator=(const {name}&)", f"{name}& operator=({name}&&) noexcept"]


def declaration(record, indentation=""):
    inside = indentation + "  "
    base = "Request" if record.is_request else "Record"
    out = comment(record.doc, indentation)
    out += f"{indentation}class {record.name} : public {base}<{record.name}> {{\n{indentation} public:\n"
    out += "".join(declaration(inner, inside) for inner in record.records)
    if record.repeatable:
        out += f"{inside}static constexpr bool repeatable = true;\n"
    if record.address:
        module, action = record.address.split("/")
        out += f'{inside}static WebAction webAction() {{ return {{"{module}", "{action}"}}; }}\n'
    out += "".join(accessors(item, inside) for item in record.fields)
    out += f"\n{inside}static Fields fields();\n"
    if not record.is_request:
        out += "".join(f"{inside}{line};\n" for line in special_members(record.name))
    out += f"\n{indentation} private:\n"
    for item in record.fields:
        out += f"{inside}Field<{item.cpp()}> {item.name}_{f'{{{item.start}}}' if item.start else ''};\n"
    return out + f"{indentation}}};\n"


def free_functions(record):
    name, path = record.qualified(), record.path()
    return (f"inline bool {path}_from_json({name}& record, const Json::Value& json) {{ return record.read(json); }}\n"
            f"inline void {path}_to_json(const {name}& record, Json::Value& json) {{ record.write(json); }}\n")


def header(schema, top, includes):
    out = NOTE.format(Path(schema).name) + "#pragma once\n\n#include \"protocol/Record.h\"\n#include \"protocol/Request.h\"\n"
    out += "".join(f'#include "protocol/{name}.h"\n' for name in includes) + "\nnamespace ptc {\n\n"
    for item in top:
        if isinstance(item, Enum):
            values = ", ".join(f"{name} = {value}" for name, value in item.values.items())
            out += comment(item.doc, "") + f"enum {item.name} : int32_t {{ {values} }};\n\n"
        else:
            out += declaration(item)
            out += "".join(free_functions(record) for record in item.all() if not record.is_request) + "\n"
    return out + "}  // namespace ptc\n"


def definition(record):
    name = record.qualified()
    table = "".join(f"      PTC_FIELD({name}, {item.name}),\n" for item in record.fields)
    out = f"Fields {name}::fields() {{\n  static constexpr FieldType all[] = {{\n{table}  }};\n  return all;\n}}\n"
    if not record.is_request:
        for member in special_members(record.name):
            result = f"{name}& " if "operator" in member else ""
            out += f"{result}{name}::{member.removeprefix(record.name + '& ')} = default;\n"
    return out


def sources(schema, records):
    """Cut so that no single one keeps the build waiting."""
    parts, weight = [""], 0
    for record in records:
        if weight > FIELDS_PER_SOURCE:
            parts.append("")
            weight = 0
        parts[-1] += definition(record) + "\n"
        weight += len(record.fields)
    start = NOTE.format(Path(schema).name) + f'#include "protocol/{schema.stem}.h"\n\n#include "protocol/Fields.h"\n\nnamespace ptc {{\n\n'
    return [start + part + "}  // namespace ptc\n" for part in parts]


def example(record, number):
    """A JSON object with every key of the record, no two numbers or texts alike."""
    def value(kind):
        if isinstance(kind, Record):
            return example(kind, number)
        number[0] += 1
        if isinstance(kind, Enum):
            return int(list(kind.values.values())[0])
        return {"int32": number[0], "int64": number[0] + (1 << 40), "double": number[0] + 0.5,
                "string": f"text {number[0]}"}[kind]

    return {item.name: [value(item.type), value(item.type)] if item.is_list else value(item.type)
            for item in record.fields}


def write_if_changed(file, text):
    if not file.exists() or file.read_text(encoding="utf-8") != text:
        file.write_text(text, encoding="utf-8")


def main():
    folder, schemas = Path(sys.argv[1]), [Path(name) for name in sys.argv[2:]]
    (folder / "protocol").mkdir(parents=True, exist_ok=True)
    parser, home, everything = Parser(), {}, []
    outputs, all_requests = [], []
    for schema in schemas:
        top = parser.parse(schema)
        records = [record for item in top if isinstance(item, Record) for record in item.all()]
        home |= {item.name: schema.stem for item in top}
        used = {home[kind.qualified().split("::")[0]]
                for record in records for kind in (item.type for item in record.fields) if not isinstance(kind, str)}
        outputs.append((f"protocol/{schema.stem}.h", header(schema, top, sorted(used - {schema.stem}))))
        for number, text in enumerate(sources(schema, records)):
            outputs.append((f"protocol/{schema.stem}_{number}.cpp", text))
        all_requests += [record for record in records if record.is_request]
        everything += [record for record in records if not record.is_request]

    includes = "".join(f'#include "protocol/{schema.stem}.h"\n' for schema in schemas)
    requests = "".join(f"REQUEST({record.qualified()})\n" for record in all_requests)
    entries = "".join(f"RECORD({record.qualified()})\n" for record in everything)
    examples = {record.qualified(): example(record, [0]) for record in everything}
    outputs.append(("protocol/AllRecords.inc", entries))
    outputs.append(("protocol/AllRequests.inc", requests))
    outputs.append(("protocol/AllProtocols.h", "#pragma once\n\n" + includes))
    outputs.append(("protocol/examples.json", json.dumps(examples)))
    for name, text in outputs:
        write_if_changed(folder / name, text)
    for old in set((folder / "protocol").iterdir()) - {folder / name for name, _ in outputs}:
        old.unlink()


main()
