import * as v from 'valibot';

// Code outside this folder uses these types, so that it doesn't depend on the library valibot.
export type Schema<Output = unknown> = v.GenericSchema<unknown, Output>;
export type InputOf<S extends v.GenericSchema> = v.InferInput<S>;
export type OutputOf<S extends v.GenericSchema> = v.InferOutput<S>;

/** Error messages by field path, such as `localDelivery.distance.roadFactor`. */
export type FieldMessages = Readonly<Record<string, string>>;

export type Checked<Output> = { ok: true; value: Output } | { ok: false; fields: FieldMessages };

/** Validates a value. Returns the parsed value, or the first error message of each invalid field. */
export function check<S extends v.GenericSchema>(schema: S, input: unknown): Checked<OutputOf<S>> {
  const result = v.safeParse(schema, cutLists(schema, input), { message: defaultMessage });
  if (result.success) return { ok: true, value: result.output };

  const fields: Record<string, string> = {};
  for (const issue of result.issues) fields[v.getDotPath(issue) ?? ''] ??= issue.message;
  return { ok: false, fields };
}

/** The parts of a valibot schema that `cutLists` reads: inner schema, fields of an object, items of a list. */
interface SchemaParts {
  type: string;
  wrapped?: SchemaParts;
  entries?: Record<string, SchemaParts>;
  item?: SchemaParts;
  /** The schema itself, followed by its checks, such as the largest length. */
  pipe?: readonly [SchemaParts, ...SchemaParts[]];
  requirement?: unknown;
}

/**
 * Cuts lists that are too long to one item more than allowed. They still fail validation, but without checking possibly
 * millions of items.
 */
function cutLists({ pipe, wrapped, entries, item }: SchemaParts, input: unknown): unknown {
  if (pipe) {
    const most = Number(pipe.find(({ type }) => type === 'max_length')?.requirement ?? Infinity);
    return cutLists(pipe[0], Array.isArray(input) ? input.slice(0, most + 1) : input);
  }
  if (wrapped) return cutLists(wrapped, input);
  if (item && Array.isArray(input)) return input.map((each) => cutLists(item, each));
  if (!entries || typeof input !== 'object' || input === null) return input;
  // Removes fields that the schema doesn't have, since there may be very many of them.
  const known = Object.entries(entries).filter(([name]) => name in input);
  return Object.fromEntries(
    known.map(([name, field]) => [name, cutLists(field, Reflect.get(input, name))]),
  );
}

/** Returns the error message of each invalid field. Empty: the value is valid. */
export function faultsIn(schema: v.GenericSchema, input: unknown): FieldMessages {
  const checked = check(schema, input);
  return checked.ok ? {} : checked.fields;
}

export const parseOrThrow = <S extends v.GenericSchema>(schema: S, input: unknown): OutputOf<S> =>
  v.parse(schema, input);

/** Returns the error message for a check that has no message of its own. */
function defaultMessage(issue: v.BaseIssue<unknown>): string {
  const limit = String(issue.expected ?? '').replace(/^[<>=]+/, '');
  const noun = Array.isArray(issue.input) ? ['item', 'itens'] : ['caractere', 'caracteres'];
  const length = limit === '1' ? noun[0] : noun[1];
  switch (issue.type) {
    case 'max_length':
      return `Use no máximo ${limit} ${length}`;
    case 'min_length':
      return `Use pelo menos ${limit} ${length}`;
    case 'max_value':
      return `Use no máximo ${limit}`;
    case 'min_value':
      return `Use pelo menos ${limit}`;
    case 'gt_value':
      return `Use um valor acima de ${limit}`;
    case 'integer':
      return 'Use um número inteiro';
    case 'picklist':
      return 'Opção inválida';
    default:
      return issue.input === undefined ? 'Campo obrigatório' : 'Valor inválido';
  }
}
