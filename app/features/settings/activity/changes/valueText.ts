/*
 * Turns a value of any type from the activity log into one short text. `valueText` settles empty,
 * withheld and boolean values itself and hands numbers, strings and lists to a helper together
 * with the field's name. Objects fall back to shortened JSON.
 */
import {
  countLabel,
  formatDateTime,
  formatMoney,
  formatNumber,
  permissionLabel,
  WEEKDAY_SHORT,
  withheldValue,
} from '@torvi/contracts';
import { choiceLabel } from './choiceLabels.ts';

const longestObject = 120;

/**
 * Formats a value from the log. The field's name decides, for example, whether a number is an amount or a percentage.
 */
export function valueText(field: string, value: unknown, timezone?: string): string {
  // Only null, undefined and empty text count as empty. Zero goes on to `numberText`, and false
  // becomes "Não".
  if (value == null || value === '') return '(vazio)';
  if (value === withheldValue) return '•••• (oculto)';
  if (typeof value === 'boolean') return value ? 'Sim' : 'Não';
  if (typeof value === 'number') return numberText(field, value);
  if (typeof value === 'string') return wordText(field, value, timezone);
  if (Array.isArray(value)) return listText(field, value);
  const text = JSON.stringify(value);
  return text.length > longestObject ? `${text.slice(0, longestObject)}…` : text;
}

function numberText(field: string, value: number): string {
  if (field.endsWith('Cents')) return formatMoney(value);
  // The number is an index into the weekday names; one outside the table gives an empty text.
  if (field === 'weekday') return WEEKDAY_SHORT[value] ?? '';
  return formatNumber(value, 3) + (field.endsWith('Percent') ? '%' : '');
}

function wordText(field: string, value: string, timezone?: string): string {
  // A day without a time, such as 2026-01-15, doesn't match and goes on to `choiceLabel`.
  // `Date.parse` sorts out text that has the right shape but an impossible date, such as month 13.
  const isMoment = /^\d{4}-\d\d-\d\dT\d\d:\d\d/.test(value) && !Number.isNaN(Date.parse(value));
  if (isMoment) return formatDateTime(value, timezone);
  return field === 'permissions' ? permissionLabel(value) : choiceLabel(field, value);
}

function listText(field: string, items: readonly unknown[]): string {
  if (items.length === 0) return 'Nenhum';
  if (field === 'permissions') return items.map((item) => permissionLabel(String(item))).join(', ');
  if (items.every(isId)) return countLabel(items.length, 'item', 'itens');
  const names = items.map((item) => {
    if (isPlainObject(item)) return item['label'] ?? item['name'];
    return choiceLabel(field, String(item));
  });
  // One object with neither `label` nor `name` is enough to replace the whole list with its count,
  // since joining would leave a gap.
  const areNamed = names.every((name) => typeof name === 'string' || typeof name === 'number');
  return areNamed ? names.join(', ') : `${items.length} itens`;
}

/** Tells whether a value is the id of a record, which tells users nothing. */
export const isId = (value: unknown): boolean =>
  typeof value === 'string' && /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/.test(value);

export function isPlainObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
