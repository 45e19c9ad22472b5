interface XmlTag {
  name: string;
  attributes: string;
  /** Text between this tag and the next one. */
  text: string;
}

/**
 * Yields the opening tags of an XML text in order, without namespace prefixes. That is enough for spreadsheets, where
 * elements with text have no children. `DOMParser` would create hundreds of thousands of nodes, which takes seconds on
 * a slow phone.
 */
export function* xmlTags(xml: string): Generator<XmlTag> {
  for (const [, name = '', attributes = '', text = ''] of withoutSections(xml).matchAll(
    /<(?:\w+:)?([^\s<>/!?:]+)([^>]*)>([^<]*)/g,
  )) {
    yield { name, attributes, text: decoded(text) };
  }
}

const attributePatterns = new Map<string, RegExp>();

export function attributeOf({ attributes }: XmlTag, name: string): string | undefined {
  let pattern = attributePatterns.get(name);
  if (!pattern) {
    pattern = new RegExp(`\\s${name}\\s*=\\s*(["'])(.*?)\\1`);
    attributePatterns.set(name, pattern);
  }
  const value = pattern.exec(attributes)?.[2];
  return value === undefined ? undefined : decoded(value);
}

/** Removes comments, and converts CDATA sections to ordinary text. */
function withoutSections(xml: string): string {
  return xml.replace(
    /<!--[\s\S]*?-->|<!\[CDATA\[([\s\S]*?)\]\]>/g,
    (_section, literal: string = '') => literal.replaceAll('&', '&amp;').replaceAll('<', '&lt;'),
  );
}

const entities: Readonly<Record<string, string>> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
};

function decoded(text: string): string {
  if (!text.includes('&')) return text;
  return text.replace(/&(?:#x([\da-f]+)|#(\d+)|(\w+));/gi, (entity, hex, decimal, name) => {
    if (name) return entities[name] ?? entity;
    return String.fromCodePoint(hex ? Number.parseInt(hex, 16) : Number(decimal));
  });
}
