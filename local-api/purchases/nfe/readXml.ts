import { SaxesParser } from 'saxes';

export interface XmlElement {
  /** Name without the namespace prefix. */
  name: string;
  attributes: Record<string, string>;
  children: XmlElement[];
  /** Text of the element itself, without the text of its children. */
  text: string;
}

/** Limits against harmful files. Even an invoice of 990 items stays far below them. */
const limits = { depth: 40, elements: 200_000, text: 50_000 };

/**
 * Parses an XML text. Throws if the text isn't well-formed, exceeds the limits or defines a document type, because
 * entities defined there could grow without end or load other files.
 */
export function readXml(xml: string): XmlElement {
  const root: XmlElement = { name: '', attributes: {}, children: [], text: '' };
  const open = [root];
  const refuse = (reason: string) => {
    throw new Error(`XML refused: ${reason}`);
  };
  let elements = 0;

  const parser = new SaxesParser();
  parser.on('error', (error) => {
    throw error;
  });
  parser.on('doctype', () => refuse('it defines a document type'));
  parser.on('opentag', ({ name, attributes }) => {
    elements += 1;
    if (elements > limits.elements || open.length > limits.depth) refuse('it is too deep or large');
    const element = { name: withoutPrefix(name), attributes, children: [], text: '' };
    open.at(-1)?.children.push(element);
    open.push(element);
  });
  parser.on('closetag', () => open.pop());
  const addText = (text: string) => {
    const element = open.at(-1) ?? root;
    element.text += text;
    if (element.text.length > limits.text) refuse('a text is too long');
  };
  parser.on('text', addText);
  parser.on('cdata', addText);
  parser.write(xml).close();
  return root.children[0] ?? refuse('it is empty');
}

const withoutPrefix = (name: string) => name.slice(name.indexOf(':') + 1);

/** Returns the first element at a path of names, such as "total/ICMSTot". */
export function elementAt(start: XmlElement | undefined, path: string): XmlElement | undefined {
  return path
    .split('/')
    .reduce(
      (element, name) => element?.children.find((child) => child.name === name),
      start as XmlElement | undefined,
    );
}

/** Returns the text of the element at a path, with line breaks and repeated spaces as single spaces. Null: no text. */
export function textAt(start: XmlElement | undefined, path: string): string | null {
  return elementAt(start, path)?.text.replace(/\s+/g, ' ').trim() || null;
}
