/** Changes all texts as the server does: removes the spaces around them, and saves e-mail addresses in lower case. */
export const asStored = (content: object): object =>
  JSON.parse(
    JSON.stringify(content, (_name, value) =>
      typeof value === 'string' ? storedText(value) : value,
    ),
  );

function storedText(typed: string) {
  const text = typed.trim();
  return /^\S+@\S+$/.test(text) ? text.toLowerCase() : text;
}
