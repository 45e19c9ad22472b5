import { type ProductSearch, searchFor } from '../productSearch.ts';

/** Until a question about a product has come, on a slow device. */
const longestWayMs = 8_000;
let isDueUntil = 0;

/** Whether what is typed answers a question that is still on its way. */
export const isTypedAhead = () => performance.now() < isDueUntil;

/**
 * Who chooses a product and types on answers what the counter asks next. Until its field has the focus, the search has
 * these keys: "1,2" of 1,25 kg must not be missing.
 */
export function handOnToQuestion(search: ProductSearch) {
  isDueUntil = performance.now() + longestWayMs;
  const signal = AbortSignal.timeout(longestWayMs);
  const handOn = ({ target: field }: FocusEvent) => {
    if (!isTypedAhead() || !(field instanceof HTMLInputElement)) return;
    isDueUntil = 0;
    const { q } = search.getState();
    if (q === '' || field.inputMode !== 'decimal') return;
    searchFor(search, { q: '' });
    field.setRangeText(q, 0, field.value.length, 'end');
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
  };
  addEventListener('focusin', handOn, { signal });
}
