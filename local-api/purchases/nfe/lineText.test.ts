/*
 * Checks which endings `withoutBatch` cuts off as batch numbers or dates, and which similar texts
 * it must leave whole.
 */
import { expect, test } from 'vitest';
import { withoutBatch } from './lineText.ts';

// "VAL 10/2" goes but "VAL 1/2" stays, because the pattern spares only fractions with a single
// digit before the slash. "12V 10/27" stays too: no word boundary separates the 12 from the V.
test.each([
  ['LEITE PO LT A1234 VAL 10/27', 'LEITE PO'],
  ['CREME LOTE: AB-12 FAB 01/25 VAL 31/01/2027', 'CREME'],
  ['WHEY 900G L:3321 V:08/27', 'WHEY 900G'],
  ['VACINA LT 2231045', 'VACINA'],
  ['FERMENTO LT 4471 VAL 10/2', 'FERMENTO'],
  ['FRESCAL LT AB1234 VAL 10/27', 'FRESCAL'],
  ['FRESCAL VAL 27/10', 'FRESCAL'],
  ['FRESCAL VAL:2027-10-31', 'FRESCAL'],
  ['FRESCAL VAL 10/2032 FAB 10/2019', 'FRESCAL'],
  // No batches or dates: "V" may mean a neckline or volts, "LT" a tin, and "VAL" a valve.
  ['CAMISETA GOLA V 10/12', 'CAMISETA GOLA V 10/12'],
  ['CAMISETA GOLA V', 'CAMISETA GOLA V'],
  ['CERV LT 350 ML VAL 10/27', 'CERV LT 350 ML'],
  ['TINTA LT 18L', 'TINTA LT 18L'],
  ['SABAO LIQ 5 L VAL OUT/28', 'SABAO LIQ 5 L'],
  ['FONTE 12V 10/27', 'FONTE 12V 10/27'],
  ['ALCOOL C/ VAL 500ML', 'ALCOOL C/ VAL 500ML'],
  ['TORNEIRA BOIA VAL 1/2', 'TORNEIRA BOIA VAL 1/2'],
  ['TINTA LT 3.6 LITROS VAL 10/27', 'TINTA LT 3.6 LITROS'],
  ['CAFE LT 500 GRAMAS VAL 10/27', 'CAFE LT 500 GRAMAS'],
])('%s without its batch is %s', (text, lasting) => {
  expect(withoutBatch(text)).toBe(lasting);
});
