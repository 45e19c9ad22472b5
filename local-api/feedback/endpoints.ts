/*
 * Takes a message from a signed-in user, checks it against the shared schema and stores it with
 * its sender, company and time. The collection is exported, so stored messages can be read
 * directly, as the test does.
 */
import { randomUUID } from 'node:crypto';
import { type FeedbackType, feedbackSchema } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { endpoint } from '../server/endpoint.ts';

interface StoredFeedback {
  id: string;
  userId: string;
  companyId: string | null;
  type: FeedbackType;
  message: string;
  pageUrl: string | null;
  createdAt: string;
}

export const feedback = new Collection<StoredFeedback>('feedback');

export const feedbackEndpoints = [
  endpoint('POST /feedback', { access: 'user', body: feedbackSchema }, (call) => {
    const { companyId, session } = call;
    const createdAt = new Date().toISOString();
    const { userId } = session;
    // The server's own fields follow the body, so a request can't choose its id, sender or
    // company.
    feedback.put(call.db, { ...call.body, id: randomUUID(), userId, companyId, createdAt });
    return { message: 'Recebemos sua mensagem. Obrigado!' };
  }),
];
