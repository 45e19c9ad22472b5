import { SaxesParser } from 'saxes';

export interface XmlElement {
  /** Without its prefix. */
  name: string;
  attributes: Record<string, string>;
  children: XmlElement[];
  /** Of the element itself, not of those inside it. */
  text: string;
}

/** Far above what an invoice of 990 items with its signature needs. */
const limits = { depth: 40, elements: 200_000, text: 50_000 };

/**
 * The tree of an XML text. Throws for whatever is not well formed, and for texts that were built to do harm:
 * a document type, where entities would be defined, is never read, so that nothing can grow or be fetched.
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

/** The first element along a path of names: 'total/ICMSTot'. */
export function elementAt(start: XmlElement | undefined, path: string): XmlElement | undefined {
  return path
    .split('/')
    .reduce(
      (element, name) => element?.children.find((child) => child.name === name),
      start as XmlElement | undefined,
    );
}

/** What stands there, without the spaces around and the line breaks inside; null when it says nothing. */
export function textAt(start: XmlElement | undefined, path: string): string | null {
  return elementAt(start, path)?.text.replace(/\s+/g, ' ').trim() || null;
}
