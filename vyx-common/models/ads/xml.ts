export const XML_MAX_CHARS = 2_000_000;
export const XML_MAX_DEPTH = 64;

export interface XmlElement {
  /** Without its namespace prefix. */
  readonly name: string;
  /** By name as written, prefix included. Nothing else is in the record. */
  readonly attrs: Readonly<Record<string, string>>;
  readonly children: readonly XmlElement[];
  /** The element's own text, without that of its children. */
  readonly text: string;
}

interface OpenElement extends XmlElement {
  readonly attrs: Record<string, string>;
  readonly children: XmlElement[];
  text: string;
}

const xmlError = (fault: string) => Object.assign(new Error(`XML: ${fault}`), { name: "XmlError" });

export const isXmlError = (error: unknown): boolean => error instanceof Error && error.name === "XmlError";

const SPACE = /\s*/y;
const NAME = /[^\s=/>"'<]+/y;
const VALUE = /\s*=\s*(?:"([^"<]*)"|'([^'<]*)')/y;
const TAG_END = /\/?>/y;

const ENTITY = /&(?:#x([\dA-Fa-f]+)|#(\d+)|([A-Za-z]+));/g;
const NAMED: ReadonlyMap<string, string> = new Map([
  ["amp", "&"],
  ["lt", "<"],
  ["gt", ">"],
  ["quot", '"'],
  ["apos", "'"],
]);
const MAX_CODE_POINT = 0x10ffff;

const decodeEntities = (text: string): string =>
  text.replace(ENTITY, (written, hex?: string, decimal?: string, name?: string) => {
    if (name) return NAMED.get(name) ?? written;
    const code = hex ? Number.parseInt(hex, 16) : Number(decimal);
    return code > 0 && code <= MAX_CODE_POINT ? String.fromCodePoint(code) : written;
  });

function createScanner(text: string, start: number) {
  let at = start;
  return {
    isAtEnd: () => at >= text.length,
    take(pattern: RegExp): RegExpExecArray | null {
      pattern.lastIndex = at;
      const found = pattern.exec(text);
      if (found) at = pattern.lastIndex;
      return found;
    },
    takeWord(word: string): boolean {
      const isThere = text.startsWith(word, at);
      if (isThere) at += word.length;
      return isThere;
    },
    upTo(mark: string): string {
      const end = text.indexOf(mark, at);
      const passed = text.slice(at, end < 0 ? undefined : end);
      at += passed.length;
      return passed;
    },
    past(mark: string): string {
      const passed = this.upTo(mark);
      if (!this.takeWord(mark)) throw xmlError("unterminated markup");
      return passed;
    },
  };
}

/**
 * Reads the part of XML that ad servers write. The text comes from strangers: nothing in it is looked up, expanded or
 * defined, and its size and depth have an end.
 */
export function parseXml(text: string): XmlElement {
  if (text.length > XML_MAX_CHARS) throw xmlError("too long");
  const scanner = createScanner(text, text.startsWith("\uFEFF") ? 1 : 0);
  const open: { element: OpenElement; tag: string }[] = [];
  let root: XmlElement | undefined;

  function addText(run: string) {
    const element = open.at(-1)?.element;
    if (element) element.text += run;
    else if (run.trim()) throw xmlError("text outside the root element");
  }

  function addCharacterData() {
    const data = scanner.past("]]>");
    if (open.length === 0) throw xmlError("CDATA outside the root element");
    addText(data);
  }

  function closeElement() {
    const name = scanner.take(NAME)?.[0];
    if (!name || open.pop()?.tag !== name) throw xmlError("mismatched end tag");
    scanner.take(SPACE);
    if (!scanner.takeWord(">")) throw xmlError("malformed end tag");
  }

  /** Takes the attributes and the end of a start tag; whether the element is complete with it. */
  function takeAttributes(attrs: Record<string, string>): boolean {
    for (;;) {
      const isApart = scanner.take(SPACE)?.[0] !== "";
      const end = scanner.take(TAG_END);
      if (end) return end[0] === "/>";
      const name = isApart && scanner.take(NAME);
      const value = name && scanner.take(VALUE);
      if (!value) throw xmlError("malformed start tag");
      attrs[name[0]] = decodeEntities(value[1] ?? value[2] ?? "");
    }
  }

  function openElement() {
    const tag = scanner.take(NAME)?.[0];
    if (!tag) throw xmlError("malformed start tag");
    const name = tag.slice(tag.indexOf(":") + 1);
    const element: OpenElement = { name, attrs: Object.create(null), children: [], text: "" };
    const isComplete = takeAttributes(element.attrs);
    const parent = open.at(-1)?.element;
    if (!parent && root) throw xmlError("more than one root element");
    if (parent) parent.children.push(element);
    else root = element;
    if (isComplete) return;
    if (open.length >= XML_MAX_DEPTH) throw xmlError("nested too deeply");
    open.push({ element, tag });
  }

  while (!scanner.isAtEnd()) {
    addText(decodeEntities(scanner.upTo("<")));
    if (scanner.isAtEnd()) break;
    if (scanner.takeWord("<!--")) scanner.past("-->");
    else if (scanner.takeWord("<![CDATA[")) addCharacterData();
    else if (scanner.takeWord("<?")) scanner.past("?>");
    else if (scanner.takeWord("<!")) throw xmlError("document type declarations are not read");
    else if (scanner.takeWord("</")) closeElement();
    else if (scanner.takeWord("<")) openElement();
  }
  if (!root || open.length > 0) throw xmlError("unexpected end of document");
  return root;
}

export const textOf = (element?: XmlElement | null): string => element?.text.trim() ?? "";

export const childOf = (element: XmlElement | undefined, name: string): XmlElement | undefined =>
  element?.children.find((child) => child.name === name);

export const childrenOf = (element: XmlElement | undefined, name: string): XmlElement[] =>
  element?.children.filter((child) => child.name === name) ?? [];
