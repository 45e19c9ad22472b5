import { type ProductSearch, searchFor } from '../productSearch.ts';

/** Until the question has come, on a slow device. */
const longestWayMs = 8_000;

/**
 * Who chooses what is weighed and types on says how much of it. Until the question has the focus, the search has these
 * keys: "1,2" of 1,25 kg must not be missing.
 */
export function forwardTypedQuantity(search: ProductSearch) {
  const handOn = ({ target: field }: FocusEvent) => {
    if (!(field instanceof HTMLInputElement)) return;
    removeEventListener('focusin', handOn);
    const { q, isAnswer } = search.getState();
    if (q === '' || field.inputMode !== 'decimal') return;
    searchFor(search, { q: '' });
    field.setRangeText(q, 0, field.value.length, 'end');
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    // Once it is known how much it says.
    if (isAnswer) setTimeout(() => field.form?.requestSubmit());
  };
  addEventListener('focusin', handOn, { signal: AbortSignal.timeout(longestWayMs) });
}
