import * as v from 'valibot';
import { pageQuery } from '../schema/lists.ts';
import { choice, searchText, text } from '../schema/pieces.ts';
import { auditSeverities } from './entry.ts';

export const auditQuerySchema = v.object({
  ...pageQuery,
  /** Text to search for in the actor's name and email, the action, the record's name and the reason given. */
  q: searchText,
  /** Prefix of the actions to list, usually one from `auditAreas`. */
  action: v.optional(text(60)),
  actorId: v.optional(text(60)),
  severity: v.optional(choice(auditSeverities)),
  /** Earliest time of the listed entries. */
  from: v.optional(v.pipe(v.string(), v.isoTimestamp('Data inválida'))),
});
export type AuditQuery = v.InferInput<typeof auditQuerySchema>;
