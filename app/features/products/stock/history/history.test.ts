/*
 * Tests the texts and the grouping of the movement history with plain data, without rendering
 * anything. The tables pair an input with the expected label, link or reason, and most build on
 * one bare movement in which the optional fields are null.
 */
import type { StockMovement } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { stockMovementKinds } from '../../shared/movements/stockMovementKinds.ts';
import { groupByDay, movementDayLabel } from './movementDays.ts';
import { movementReasonText } from './movementReasonText.ts';

test('movements belong to the day on the calendar of the store', () => {
  // The grouping is tested with objects that have nothing but createdAt.
  const at = (createdAt: string) => ({ createdAt });
  const morning = at('2025-03-12T11:00:00Z');
  // This is 23:30 on 11 March in São Paulo.
  const lateEvening = at('2025-03-12T02:30:00Z');
  // São Paulo is three hours behind UTC here, so this is 12:00 on 11 March and the first movement
  // is 08:00 on 12 March. Grouping by the UTC date would put lateEvening under 12 March. The order
  // of the input is kept, for the days and within them.
  const noon = at('2025-03-11T15:00:00Z');
  expect(groupByDay([morning, lateEvening, noon], 'America/Sao_Paulo')).toEqual([
    { day: '2025-03-12', movements: [morning] },
    { day: '2025-03-11', movements: [lateEvening, noon] },
  ]);
});

test.each([
  ['2025-01-01', 'Hoje'],
  ['2024-12-31', 'Ontem'],
  ['2024-12-30', 'segunda-feira, 30 de dezembro de 2024'],
])('%s is called "%s" on New Year', (day, label) => {
  // Today is 1 January, so yesterday lies in another month and year. A comparison of day numbers
  // alone would fail here.
  expect(movementDayLabel(day, '2025-01-01')).toBe(label);
});

/**
 * Each case overrides just the fields it is about, so a label cannot come from a leftover value.
 */
const plain: StockMovement = {
  id: 'm1',
  type: 'entry',
  quantity: 1,
  balanceAfter: 1,
  reason: null,
  unitCostCents: null,
  variantName: null,
  createdAt: '2025-03-12T11:00:00Z',
  userName: null,
  orderId: null,
  orderNumber: null,
  purchaseId: null,
  purchaseNumber: null,
  inventoryCountId: null,
  inventoryCountNumber: null,
  inventoryCountName: null,
};

// Null and undefined differ on purpose: null comes from a link function that has no record to
// open, undefined from a kind without such a function. Order numbers are padded to four digits,
// purchase numbers are not. For a count, the cases go from name to number to a general label.
test.each<[Partial<StockMovement>, string, string | null | undefined]>([
  [{ type: 'sale', orderNumber: 7, orderId: 'o7' }, 'Venda #0007', '/pedidos/o7'],
  [{ type: 'sale_cancel' }, 'Venda cancelada', null],
  [
    { type: 'purchase', purchaseNumber: 12, purchaseId: 'c12' },
    'Compra #12',
    '/estoque/compras/c12',
  ],
  [{ type: 'inventory', inventoryCountName: 'Natal' }, 'Contagem "Natal"', null],
  [{ type: 'inventory', inventoryCountNumber: 3 }, 'Contagem #3', null],
  [{ type: 'inventory' }, 'Ajuste do inventário', null],
  [{ type: 'loss' }, 'Perda ou avaria', undefined],
])('%o is told as "%s"', (changes, label, link) => {
  const movement = { ...plain, ...changes };
  const kind = stockMovementKinds[movement.type];
  expect([kind.label(movement), kind.link?.(movement)]).toEqual([label, link]);
});

// A reason is quoted unless it repeats what the row already says, and upper and lower case do not
// matter in that comparison. For a purchase, the supplier's name is taken out of the text, and a
// reason without that pattern gives null.
test.each<[StockMovement['type'], string | null, string | null]>([
  ['exit', 'Brinde', '“Brinde”'],
  ['exit', null, null],
  ['loss', 'perda OU avaria', null],
  ['purchase', 'Compra #12 - Malhas do Sul', 'Fornecedor: Malhas do Sul'],
  ['purchase', 'Nota 33', null],
  ['inventory', 'Contagem #3', null],
  ['inventory', 'Já descontado na contagem', '“Já descontado na contagem”'],
])('a reason for %s, %o, adds %o', (type, reason, text) => {
  // Made from the bare movement, so the label for inventory is "Ajuste do inventário". The reason
  // "Contagem #3" is dropped all the same, which shows that comparing it with the label is not the
  // only rule.
  const label = stockMovementKinds[type].label(plain);
  expect(movementReasonText({ type, reason }, label)).toBe(text);
});
