/*
 * Defines the feedback a user can send: a message is required, a missing type becomes `other`, and
 * the page URL may be left out. Both lengths are exported for reuse.
 */
import * as v from 'valibot';
import { choice, optionalText, requiredText, withDefault } from '../schema/pieces.ts';

const feedbackTypes = ['bug', 'idea', 'question', 'other'] as const;
export type FeedbackType = (typeof feedbackTypes)[number];

export const maxFeedbackLength = 4_000;
export const maxPageUrlLength = 500;

export const feedbackSchema = v.object({
  type: withDefault(choice(feedbackTypes), 'other'),
  message: requiredText(maxFeedbackLength, 'Escreva sua mensagem'),
  pageUrl: optionalText(maxPageUrlLength),
});
export type FeedbackInput = v.InferInput<typeof feedbackSchema>;
