import * as v from 'valibot';

// The rest of the app writes schemas and reads results through this folder, not the library.
export type Schema<Output = unknown> = v.GenericSchema<unknown, Output>;
export type InputOf<S extends v.GenericSchema> = v.InferInput<S>;
export type OutputOf<S extends v.GenericSchema> = v.InferOutput<S>;

/** Messages by dotted field path: `localDelivery.distance.roadFactor`. */
export type FieldMessages = Readonly<Record<string, string>>;

export type Checked<Output> = { ok: true; value: Output } | { ok: false; fields: FieldMessages };

/** One result shape for screens and server: the value, or the first message of each field. */
export function check<S extends v.GenericSchema>(schema: S, input: unknown): Checked<OutputOf<S>> {
  const result = v.safeParse(schema, cutLists(schema, input), { message: defaultMessage });
  if (result.success) return { ok: true, value: result.output };

  const fields: Record<string, string> = {};
  for (const issue of result.issues) fields[v.getDotPath(issue) ?? ''] ??= issue.message;
  return { ok: false, fields };
}

/** What the library keeps of a schema: what it wraps, the fields of an object, the items of a list. */
interface SchemaParts {
  type: string;
  wrapped?: SchemaParts;
  entries?: Record<string, SchemaParts>;
  item?: SchemaParts;
  /** First what is limited, then its limits. */
  pipe?: readonly [SchemaParts, ...SchemaParts[]];
  requirement?: unknown;
}

/**
 * Cuts lists that are too long behind their first item too many: they are refused for that one, and nobody has to
 * wait until millions of others have been looked at.
 */
function cutLists({ pipe, wrapped, entries, item }: SchemaParts, input: unknown): unknown {
  if (pipe) {
    const most = Number(pipe.find(({ type }) => type === 'max_length')?.requirement ?? Infinity);
    return cutLists(pipe[0], Array.isArray(input) ? input.slice(0, most + 1) : input);
  }
  if (wrapped) return cutLists(wrapped, input);
  if (item && Array.isArray(input)) return input.map((each) => cutLists(item, each));
  if (!entries || typeof input !== 'object' || input === null) return input;
  // Fields that the schema doesn't know are of no use to anybody, however many they are.
  const known = Object.entries(entries).filter(([name]) => name in input);
  return Object.fromEntries(
    known.map(([name, field]) => [name, cutLists(field, Reflect.get(input, name))]),
  );
}

/** What stands in the way of sending something, by field path. Empty when it can be sent. */
export function faultsIn(schema: v.GenericSchema, input: unknown): FieldMessages {
  const checked = check(schema, input);
  return checked.ok ? {} : checked.fields;
}

/** What a schema makes of something that it finds no fault in. Throws where it does. */
export const parseOrThrow = <S extends v.GenericSchema>(schema: S, input: unknown): OutputOf<S> =>
  v.parse(schema, input);

/** The text of a refusal whose schema gives none. */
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
