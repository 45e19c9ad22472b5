/*
 * Checks the complete text of the supplier message, including number format, units and the closing
 * line.
 */
import { expect, test } from 'vitest';
import { restockMessage } from './stockTexts.ts';

test('the list for a supplier names variations and units', () => {
  // Holds the fields that the message doesn't use, so each item below shows just what matters.
  const line = { productId: '1', variantId: null, soldQty: 9, dailyAvg: 0.3, stock: 0 };
  const restock = [
    { ...line, name: 'Camiseta', variantName: 'M / Preto', unit: 'un', suggestedQty: 1200 },
    { ...line, name: 'Boné', variantName: null, unit: 'un', suggestedQty: 3 },
    { ...line, name: 'Linho', variantName: null, unit: 'kg', suggestedQty: 1.5 },
  ];
  // Three items of five are given, so the text must end with the two that are left.
  expect(restockMessage({ days: 60, restock, restockCount: 5 })).toBe(
    'Lista de reposição (60 dias de vendas)\n• Camiseta (M / Preto): 1.200 un.\n• Boné: 3 un.\n• Linho: 1,5 kg\ne mais 2 itens',
  );
});
