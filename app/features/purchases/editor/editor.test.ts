/*
 * Tests the rules behind the purchase editor without rendering it: which buttons are offered,
 * which obstacle is reported first, how installments follow the total, and how access keys are
 * grouped. Small builders supply a valid default state, and each case overrides only what it is
 * about. Amounts are in cents, written with an underscore before the last two digits, so 33_34 is
 * 33.34.
 */
import { expect, test } from 'vitest';
import { withUpdatedInstallments } from '../payment/withUpdatedInstallments.ts';
import { emptyPurchaseDraft, type PurchaseDraft } from '../shared/purchaseDraft.ts';
import { sampleLine } from '../shared/testing.ts';
import { formatInvoiceKey } from './formatInvoiceKey.ts';
import { type EditorState, offeredActions } from './offeredActions.ts';

/**
 * Starts with every right denied, so that a case has to name each right it relies on.
 */
const canNothing = {
  edit: false,
  confirm: false,
  receive: false,
  cancel: false,
  delete: false,
  pricePreview: false,
};
/**
 * Changes are spread last, so a case can replace the sample line, for example with an empty list.
 */
const draftOf = (changes: Partial<PurchaseDraft> = {}) => ({
  ...emptyPurchaseDraft(),
  lines: [sampleLine()],
  ...changes,
});
const saved = (can: Partial<typeof canNothing>, receivedPercent = 0) => ({
  can: { ...canNothing, ...can },
  receivedPercent,
});
/**
 * By default a saved, unchanged draft with one line that may be edited, confirmed and received. An
 * undefined purchase in the changes overrides this one and stands for a new purchase.
 */
const state = (changes: Partial<EditorState> = {}): EditorState => ({
  purchase: saved({ edit: true, confirm: true, receive: true }),
  draft: draftOf(),
  totalCents: 10_00,
  isEditable: true,
  isDirty: false,
  installmentsFit: true,
  ...changes,
});

// The last two columns are the expected primary and secondary buttons, with null for no button.
// The first three cases show that a supplier alone is enough to enable saving, and that a line
// adds the option to confirm at once.
test.each<[string, Partial<EditorState>, string | null, string | null]>([
  [
    'an empty new one',
    { purchase: undefined, draft: draftOf({ lines: [] }) },
    '(Salvar rascunho)',
    null,
  ],
  [
    'a new one of a supplier',
    { purchase: undefined, draft: draftOf({ lines: [], supplierId: 's' }) },
    'Salvar rascunho',
    null,
  ],
  [
    'a new one with a line',
    { purchase: undefined },
    'Salvar rascunho',
    'Salvar e confirmar pedido',
  ],
  ['a saved draft', {}, 'Confirmar pedido', 'Já chegou: receber agora'],
  ['a changed draft', { isDirty: true }, 'Salvar alterações', null],
  [
    'a draft whose plan does not fit',
    { installmentsFit: false },
    '(Confirmar pedido)',
    'Já chegou: receber agora',
  ],
  ['an order', { purchase: saved({ edit: true, receive: true }) }, 'Receber mercadoria', null],
  [
    'an order that came in part',
    { purchase: saved({ receive: true }, 40) },
    'Receber o restante',
    null,
  ],
  ['one that is over', { purchase: saved({}, 100), isEditable: false }, null, null],
])('what is offered for %s', (_, changes, primary, secondary) => {
  const offered = offeredActions(state(changes));
  // Labels of disabled buttons are in brackets.
  const shown = (action: typeof offered.primary) =>
    action ? (action.isPossible ? action.label : `(${action.label})`) : null;
  expect([shown(offered.primary), shown(offered.secondary)]).toEqual([primary, secondary]);
});

// Starts with four problems at once and solves them one at a time, so that each step reveals the
// next message. This fixes the order in which they are reported, not just the messages.
test('the first thing that keeps a purchase from being saved is named', () => {
  const wrong = {
    isDirty: true,
    installmentsFit: false,
    draft: draftOf({ invoiceKey: '1'.repeat(43), lines: [sampleLine({ quantity: 0 })] }),
    totalCents: -1,
  };
  const withKey = { ...wrong, installmentsFit: true };
  // One more character completes the key, which leaves the line with quantity 0 as the next
  // problem.
  const withQuantity = { ...withKey, draft: { ...wrong.draft, invoiceKey: '1'.repeat(44) } };
  // The default draft brings back a valid line, so only the negative total is left. The last case
  // raises it to 0, which is accepted.
  const withDiscount = { ...withQuantity, draft: draftOf() };
  expect(
    [wrong, withKey, withQuantity, withDiscount, { ...withDiscount, totalCents: 0 }].map(
      (each) => offeredActions(state(each)).obstacle,
    ),
  ).toEqual([
    'Ajuste as parcelas para fechar com o total.',
    'A chave de acesso tem 44 números ou letras',
    'Toda linha precisa de quantidade.',
    'O desconto passa do valor da compra.',
    undefined,
  ]);
  // Without unsaved changes, no problem is reported.
  expect(offeredActions(state({ ...wrong, isDirty: false })).obstacle).toBeUndefined();
});

test('installments follow the total for as long as terms are chosen', () => {
  // The second argument is the day from which installments count if the draft has no issue date.
  // Each one is reduced to its due date, amount and paid mark for comparison.
  const plan = (draft: PurchaseDraft) =>
    withUpdatedInstallments(draft, '2025-03-05').installments.map(
      ({ dueDate, amountCents, paid }) => [dueDate, amountCents, paid],
    );
  // The total of 100.00 doesn't divide evenly by three: the first two installments get 33.33, and
  // the last takes the remaining cent. They fall due after 0, 30 and 60 days, and the one due at
  // once counts as paid.
  const draft = draftOf({ planTerm: 'e_30_60', lines: [sampleLine({ quantity: 10 })] });
  expect(plan(draft)).toEqual([
    ['2025-03-05', 33_33, true],
    ['2025-04-04', 33_33, false],
    ['2025-05-04', 33_34, false],
  ]);
  // Freight raises the total to 120.00, or 40.00 for each installment, and the issue date replaces
  // the given day as the start.
  expect(plan({ ...draft, freightCents: 20_00, issueDate: '2025-03-01' })).toEqual([
    ['2025-03-01', 40_00, true],
    ['2025-03-31', 40_00, false],
    ['2025-04-30', 40_00, false],
  ]);
  expect(plan({ ...draft, lines: [] })).toEqual([]);
  // Without a chosen term, an installment entered by hand stays as it is, even though its 5.00
  // doesn't match the total.
  const byHand = { key: 'a', dueDate: '2025-03-09', amountCents: 5_00, paid: false };
  expect(plan({ ...draft, planTerm: null, installments: [byHand] })).toEqual([
    ['2025-03-09', 5_00, false],
  ]);
});

test('an access key keeps what it has of a CNPJ, in groups of four', () => {
  expect(formatInvoiceKey('3525.0300 00')).toBe('3525 0300 00');
  // The leading word and the spaces are dropped, letters inside the key are kept in upper case,
  // and the last group may be shorter than four.
  expect(formatInvoiceKey('Chave: 352612 12abc34501de35 55')).toBe('3526 1212 ABC3 4501 DE35 55');
  // Of 46 characters, the two beyond the full length are cut, which leaves 11 groups of four.
  expect(formatInvoiceKey('1'.repeat(46))).toBe(Array(11).fill('1111').join(' '));
});
