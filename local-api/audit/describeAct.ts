import type { AuditChanges } from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import type { NewEntry } from './auditLog.ts';
import { changedFields } from './changedFields.ts';
import { inWords } from './inWords.ts';
import { nameOf } from './recordName.ts';

type Fields = Readonly<Record<string, unknown>>;

/** Fields whose changes are always logged, even if the request didn't contain them. */
const resulting = [
  'accountId',
  'accountName',
  'allowSupportAccess',
  'balanceCents',
  'isActive',
  'isFeatured',
  'mediaIds',
  'paidAt',
  'permissions',
  'role',
  'stock',
  'variants',
];

/** Facts that the request tells, such as the amount and the reason that the user typed. */
const requestFacts = [
  'amountCents',
  'openingAmountCents',
  'openingBalanceCents',
  'priceCents',
  'initialStock',
  'discountType',
  'discountValue',
  'repeatMonths',
  'reason',
];

/** Facts that tell which one of several similar records an action concerned, and how much it was about. */
const recordFacts = ['amountCents', 'totalCents', 'dueDate'];

/** Facts that only the response tells, such as how many records the action created or deleted. */
const responseFacts = [
  'totalCents',
  'differenceCents',
  'created',
  'deleted',
  'generated',
  'updatedPending',
  'removedPending',
  'adjusted',
];

export interface Act {
  /** Record before and after the action. `after` is missing if the action deleted the record. */
  before?: object | undefined;
  after?: object | undefined;
  /** Request, whose fields are compared in both records. */
  sent?: Fields | undefined;
  /** Response. It describes the record if the action created one. */
  response?: unknown;
  /** Facts that neither request nor records tell. */
  facts?: Fields | undefined;
}

/** Returns the fields of a log entry that tell which record an action concerned, for how much, and what has changed. */
export function describeAct(
  db: Db,
  { before, after, sent = {}, response, facts }: Act,
): Required<Pick<NewEntry, 'summary' | 'changes' | 'metadata'>> {
  const record = after ?? before ?? response;
  const changes = before && after ? changesOf(db, before, after, sent) : null;
  // If several of them tell the same fact, the first one counts.
  const sources = [
    facts,
    factsIn(sent, requestFacts),
    factsIn(record, recordFacts),
    factsIn(response, responseFacts),
  ];
  const fields = { ...(after ?? before), ...sent };
  const told: Record<string, unknown> = {};
  for (const [name, value] of sources.flatMap((source) => Object.entries(source ?? {}))) {
    const isKnown = name in told || (changes && name in changes);
    if (isKnown || value == null || value === '') continue;
    told[name] = inWords(db, fields, name, value);
  }
  return { summary: nameOf(db, record), changes, metadata: told };
}

function changesOf(db: Db, before: object, after: object, sent: Fields): AuditChanges | null {
  const names = new Set([...Object.keys(sent), ...resulting]);
  const [from, to] =
    'variants' in sent ? [before, after] : [withStockOnly(before), withStockOnly(after)];
  const changes = Object.entries(changedFields(from, to, names) ?? {}).map(([name, change]) => {
    const oldValue = inWords(db, { ...from }, name, change.from);
    const newValue = inWords(db, { ...to }, name, change.to);
    return [name, { from: withoutRepeatedUnit(oldValue, newValue), to: newValue }] as const;
  });
  // Ids of records without a name have become null.
  const told = changes.filter(([, change]) => change.from != null || change.to != null);
  return told.length > 0 ? Object.fromEntries(told) : null;
}

/** Returns "20" for a change from "20%" to "30%", which then reads "20 → 30%". */
function withoutRepeatedUnit(from: unknown, to: unknown): unknown {
  const isPercentage = (value: unknown): value is string => /^[\d,]+%$/.test(String(value));
  return isPercentage(from) && isPercentage(to) ? from.slice(0, -1) : from;
}

/**
 * Reduces the variants of a product to their stock, for requests that move stock. The log must not show their costs,
 * which such a request may change too.
 */
function withStockOnly(record: object): object {
  const variants: unknown = Reflect.get(record, 'variants');
  if (!Array.isArray(variants)) return record;
  return { ...record, variants: variants.map(({ id, name, stock }) => ({ id, name, stock })) };
}

/** Returns the given fields of a record, without those that say nothing. Of a list, returns the length. */
function factsIn(record: unknown, names: readonly string[]): Fields {
  if (typeof record !== 'object' || record === null) return {};
  const facts = names.flatMap((name) => {
    const value: unknown = Reflect.get(record, name);
    const fact = Array.isArray(value) ? value.length : value;
    const isSilent =
      fact == null ||
      fact === '' ||
      (fact === 0 && !name.endsWith('Cents')) ||
      (fact === 1 && usuallyOne.includes(name));
    return isSilent ? [] : [[name, fact] as const];
  });
  return Object.fromEntries(facts);
}

/** Numbers that are logged only if they are greater than 1. */
const usuallyOne = ['deleted', 'repeatMonths'];
