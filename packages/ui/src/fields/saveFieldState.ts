import { isToBeReplaced, letTypingReplace } from './replacedByTyping.ts';

export type Field = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

/**
 * Sets the field's value and fires an event, as if the user had typed the text. React replaces the `value` setter of
 * the element itself, so the prototype's setter is used: otherwise React would ignore the change.
 */
export function writeInto(field: Field, text: string) {
  if (field.value === text) return;
  Reflect.set(Object.getPrototypeOf(field), 'value', text, field);
  const type = field instanceof HTMLSelectElement ? 'change' : 'input';
  field.dispatchEvent(new Event(type, { bubbles: true }));
}

/**
 * Last text of each field before it was emptied. An empty quantity field keeps its last number as the quantity until it
 * loses the focus. When a scanned code is removed from such a field, this text is written first, so that the code
 * doesn't become the quantity.
 */
const lastTexts = new WeakMap<Field, string>();

/**
 * Returns a function that restores the field's current state: its text, the selection, and whether typing replaces the
 * text.
 */
export function saveFieldState(field: Field): () => void {
  const { value } = field;
  if (value !== '') lastTexts.set(field, value);
  const lastText = lastTexts.get(field);
  const isOld = field instanceof HTMLInputElement && isToBeReplaced(field);
  const [start, end] =
    field instanceof HTMLSelectElement ? [] : [field.selectionStart, field.selectionEnd];

  return () => {
    if (value === '' && field.value !== '' && lastText) writeInto(field, lastText);
    writeInto(field, value);
    if (isOld) letTypingReplace(field);
    else if (start != null && end != null && !(field instanceof HTMLSelectElement))
      field.setSelectionRange(start, end);
  };
}
