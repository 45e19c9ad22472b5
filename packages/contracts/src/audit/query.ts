import * as v from 'valibot';
import { pageQuery } from '../schema/lists.ts';
import { choice, searchText, text } from '../schema/pieces.ts';
import { auditSeverities } from './entry.ts';

export const auditQuerySchema = v.object({
  ...pageQuery,
  /** Words of a person, a deed or its details. */
  q: searchText,
  /** The beginning of the actions, one of `auditAreas`. */
  action: v.optional(text(60)),
  /** Whose deeds. */
  actorId: v.optional(text(60)),
  severity: v.optional(choice(auditSeverities)),
  /** The first moment. */
  from: v.optional(v.pipe(v.string(), v.isoTimestamp('Data inválida'))),
});
export type AuditQuery = v.InferInput<typeof auditQuerySchema>;
