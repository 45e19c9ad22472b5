import { type AuditChanges, countLabel, entryOf, joined, permissionLabel } from '@torvi/contracts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { fieldLabel } from './fieldLabels.ts';
import { isId, isPlainObject, valueText } from './valueText.ts';

/** Depth up to which nested records are compared field by field. Deeper records are shown as a whole. */
const deepest = 3;

/** Fields that only the server uses. */
const internalFields: readonly string[] = ['goodsName', 'swappedQty'];

interface ValueChange {
  kind: 'value';
  /** Names of the surrounding records, then of the field: "Formas de pagamento › Pix › Taxa". */
  label: string;
  /** Key of the field, which determines how its values are formatted. */
  field: string;
  from: unknown;
  to: unknown;
}

/** One line in the list of changes of a log entry. */
export type ChangeRow =
  | ValueChange
  | { kind: 'permissions'; label: string; added: string[]; removed: string[] }
  /** A record that was added to a list or removed from it. */
  | { kind: 'note'; label: string; note: string };

export function changeRows(changes: AuditChanges | null): ChangeRow[] {
  return Object.entries(changes ?? {}).flatMap(([field, { from, to }]) =>
    compare({ kind: 'value', label: fieldLabel(field), field, from, to }, 0),
  );
}

function compare(change: ValueChange, depth: number): ChangeRow[] {
  const { label, field, from, to } = change;
  if (deepEqual(from, to) || internalFields.includes(field)) return [];
  if (field === 'permissions' && Array.isArray(from) && Array.isArray(to)) {
    const [added, removed] = [missingIn(from, to), missingIn(to, from)];
    return [{ kind: 'permissions', label, added, removed }];
  }
  if (depth < deepest && isPlainObject(from) && isPlainObject(to)) {
    const fields = new Set([...Object.keys(from), ...Object.keys(to)]);
    return [...fields].flatMap((inner) =>
      compare(
        {
          kind: 'value',
          label: `${label} › ${fieldLabel(inner)}`,
          field: inner,
          from: entryOf(from, inner),
          to: entryOf(to, inner),
        },
        depth + 1,
      ),
    );
  }
  if (depth < deepest && isRecordList(from) && isRecordList(to)) {
    return compareLists(label, { from, to }, depth);
  }
  // A record that was entered or removed as a whole, such as an address, is shown as one text.
  if (from == null && isPlainObject(to)) return [{ ...change, to: wordsOf(to) }];
  if (to == null && isPlainObject(from)) return [{ ...change, from: wordsOf(from) }];
  return [change];
}

/** Returns the names of the permissions that are in the second list, but not in the first. */
function missingIn(first: readonly unknown[], second: readonly unknown[]): string[] {
  const had = new Set(first.map(String));
  return [...new Set(second.map(String))].filter((key) => !had.has(key)).map(permissionLabel);
}

type ListedRecord = Record<string, unknown>;

const isRecordList = (value: unknown): value is ListedRecord[] =>
  Array.isArray(value) && value.every(isPlainObject);

/**
 * Returns a name for a record in a list. If it has neither name nor id, its values are joined: "Seg · 09:00 · 18:00".
 * Empty: the record only has an id that tells users nothing.
 */
function nameOf({ id, label, name, description, title, ...values }: ListedRecord): string {
  const known = [label, name, description, title].find(Boolean);
  if (known) return String(known);
  return id ? String(isId(id) ? '' : id) : wordsOf(values);
}

const wordsOf = (values: ListedRecord) =>
  joined(
    ' · ',
    Object.entries(values)
      .filter(([, value]) => value != null && value !== '' && typeof value !== 'boolean')
      .map(([field, value]) => valueText(field, value)),
  );

/** Returns the value that identifies a record in both versions of its list. */
const keyOf = (record: ListedRecord) => record['id'] ?? nameOf(record);

/** Lists records that were added or removed, with the amount of payments. Those without a name are only counted. */
function notes(label: string, verb: string, records: readonly ListedRecord[]): ChangeRow[] {
  const named = records.filter((record) => nameOf(record) !== '');
  const others = records.length - named.length;
  const texts = named.map((record) => {
    const { id, amountCents } = record;
    const isPayment = id !== undefined && amountCents !== undefined;
    return joined(' · ', [nameOf(record), isPayment && valueText('amountCents', amountCents)]);
  });
  if (others > 0) texts.push(countLabel(others, 'item', 'itens'));
  return texts.map((text) => ({ kind: 'note', label, note: `${verb}: ${text}` }));
}

function compareLists(
  label: string,
  { from, to }: { from: readonly ListedRecord[]; to: readonly ListedRecord[] },
  depth: number,
): ChangeRow[] {
  const before = new Map(from.map((record) => [keyOf(record), record]));
  const after = new Set(to.map(keyOf));
  const kept = to.flatMap((record): ChangeRow[] => {
    const old = before.get(keyOf(record));
    if (!old) return notes(label, 'Adicionado', [record]);
    const change = {
      label: joined(' › ', [label, nameOf(record)]),
      field: '',
      from: old,
      to: record,
    };
    return compare({ kind: 'value', ...change }, depth + 1);
  });
  const gone = from.filter((record) => !after.has(keyOf(record)));
  return [...kept, ...notes(label, 'Removido', gone)];
}
