import { type ProductSearch, searchFor } from '../productSearch.ts';

/** Until a question about a product has come, on a slow device. */
const longestWayMs = 8_000;
let isDueUntil = 0;

/** Whether what is typed answers a question that is still on its way. */
export const isTypedAhead = () => performance.now() < isDueUntil;

/**
 * Who chooses a product and types on answers what the counter asks next. Until the question has the focus, the search
 * has these keys: "1,2" of 1,25 kg must not be missing, nor the "G" of a size.
 */
export function handOnToQuestion(search: ProductSearch) {
  isDueUntil = performance.now() + longestWayMs;
  const signal = AbortSignal.timeout(longestWayMs);
  const handOn = ({ target: question }: FocusEvent) => {
    const isField = question instanceof HTMLInputElement;
    const isSizes =
      question instanceof HTMLElement && !isField && question.closest('[role=dialog]');
    if (!isTypedAhead() || (!isField && !isSizes)) return;
    isDueUntil = 0;
    const { q } = search.getState();
    if (q === '' || (isField && question.inputMode !== 'decimal')) return;
    searchFor(search, { q: '' });
    if (isField) {
      question.setRangeText(q, 0, question.value.length, 'end');
      question.dispatchEvent(new InputEvent('input', { bubbles: true }));
    } else {
      // Once it hears keys.
      setTimeout(() => {
        for (const key of q)
          question?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
      });
    }
  };
  addEventListener('focusin', handOn, { signal });
}
