import { type ProductSearch, searchFor } from '../productSearch.ts';

/** Time in milliseconds to wait for the quantity field, which may appear late on slow devices. */
const longestWayMs = 8_000;

/**
 * Moves typed digits from the search field to the quantity field, as soon as the quantity field gets the focus.
 *
 * After choosing a product sold by weight, users type the quantity at once. On slow devices, the quantity field isn't
 * open yet, so the first digits end up in the search field.
 */
export function forwardToQuantityField(search: ProductSearch) {
  const handOn = ({ target: field }: FocusEvent) => {
    if (!(field instanceof HTMLInputElement)) return;
    removeEventListener('focusin', handOn);
    const { q, isAnswer } = search.getState();
    if (q === '' || field.inputMode !== 'decimal') return;
    searchFor(search, { q: '' });
    field.setRangeText(q, 0, field.value.length, 'end');
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    // The form must have the new value before it is submitted.
    if (isAnswer) setTimeout(() => field.form?.requestSubmit());
  };
  addEventListener('focusin', handOn, { signal: AbortSignal.timeout(longestWayMs) });
}
