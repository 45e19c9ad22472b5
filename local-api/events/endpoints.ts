import { liveEventsQuerySchema } from '@torvi/contracts';
import { consumeLink, createLink, requireValidLink } from '../accounts/links.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { Reply } from '../server/reply.ts';
import { mayListen } from './audience.ts';

export const eventEndpoints = [
  endpoint('POST /events/ticket', {}, (call) => {
    const { session, storeId } = call;
    const purpose = { sessionId: session.id, userId: session.userId, companyId: storeId };
    return { ticket: createLink(call.db, 'live-events', purpose) };
  }),

  // Browsers can't send our headers when they open an event stream, so the ticket in the URL identifies the user.
  endpoint('GET /events', { access: 'anyone', query: liveEventsQuerySchema }, (call) => {
    const ticket = requireValidLink(call.db, 'live-events', call.query.ticket);
    if (!mayListen(call.db, ticket)) throw refuse.forbidden();
    consumeLink(call.db, ticket);
    return new Reply((c, { audience }) => audience.admit(c, ticket));
  }),
];
