/*
 * Checks the text shown for an audit action, from exact labels to fallbacks for unknown names.
 */
import { expect, test } from 'vitest';
import { auditActionLabel } from './actions.ts';

// The `constructor` rows make sure that names inherited by plain objects aren't mistaken for
// labels.
test.each([
  { action: 'customer.deleted', label: 'Excluiu um cliente' },
  { action: 'order.refunded', label: 'Pedidos: refunded' },
  { action: 'finance_account.restored', label: 'Finanças: restaurado' },
  { action: 'team.member_created', label: 'Equipe: member created' },
  { action: 'media.deleted', label: 'Atividade: excluído' },
  { action: 'login', label: 'Atividade: ' },
  { action: 'constructor', label: 'Atividade: ' },
  { action: 'order.constructor', label: 'Pedidos: constructor' },
])('$action', ({ action, label }) => {
  expect(auditActionLabel(action)).toBe(label);
});
