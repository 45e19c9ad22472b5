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
  const result = v.safeParse(schema, input, { message: defaultMessage });
  if (result.success) return { ok: true, value: result.output };

  const fields: Record<string, string> = {};
  for (const issue of result.issues) fields[v.getDotPath(issue) ?? ''] ??= issue.message;
  return { ok: false, fields };
}

/** What stands in the way of sending something, by field path. Empty when it can be sent. */
export function faultsIn(schema: v.GenericSchema, input: unknown): FieldMessages {
  const checked = check(schema, input);
  return checked.ok ? {} : checked.fields;
}

/** What a schema makes of something that it finds no fault in. Throws where it does. */
export const shaped = <S extends v.GenericSchema>(schema: S, input: unknown): OutputOf<S> =>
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
