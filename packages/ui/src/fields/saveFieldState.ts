import { isToBeReplaced, letTypingReplace } from './replacedByTyping.ts';

export type Field = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

/** As if somebody had typed it. React overwrites `value` on the field itself, and would hear of no change there. */
export function writeInto(field: Field, text: string) {
  if (field.value === text) return;
  Reflect.set(Object.getPrototypeOf(field), 'value', text, field);
  const type = field instanceof HTMLSelectElement ? 'change' : 'input';
  field.dispatchEvent(new Event(type, { bubbles: true }));
}

/** An emptied quantity keeps its last number until it is left, so this has to come back first. */
const lastTexts = new WeakMap<Field, string>();

/** Makes the field again what it is now: its text, the selection, and whether typing takes their place. */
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
