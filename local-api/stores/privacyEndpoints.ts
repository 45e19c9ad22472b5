import {
  formatDate,
  storeDeletionSchema,
  storeNameWithNoun,
  supportAccessSchema,
} from '@torvi/contracts';
import { demandPassword } from '../accounts/endpoints.ts';
import { members } from '../accounts/members.ts';
import { sessions } from '../accounts/sessions.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { Reply } from '../server/reply.ts';
import { changeStore, currentStore } from './currentStore.ts';
import { exportStore } from './exportStore.ts';

const access = 'settings.manage';
const daysToThinkMs = 30 * 24 * 60 * 60 * 1000;

export const privacyEndpoints = [
  endpoint('PATCH /company/support-access', { access, body: supportAccessSchema }, (call) => {
    const { allow } = call.body;
    if (!allow) endSupport(call);
    return changeStore(call, { allowSupportAccess: allow });
  }),

  endpoint('GET /company/data-export', {}, (call) => {
    demandOwner(call);
    const pieces = exportStore(call.db, currentStore(call));
    const day = new Date().toISOString().slice(0, 10);
    const headers = {
      'content-type': 'application/json; charset=utf-8',
      'content-disposition': `attachment; filename="dados-da-loja-${day}.json"`,
    };
    return new Reply((c) => c.body(streamOf(pieces), 200, headers));
  }),

  endpoint(
    'POST /company/deletion',
    {
      body: storeDeletionSchema,
      prepare(call) {
        demandOwner(call);
        return demandPassword(call, call.user, call.body.password);
      },
    },
    (call) => {
      const { catalog, name, timezone } = currentStore(call);
      const deletionScheduledFor = new Date(Date.now() + daysToThinkMs).toISOString();
      call.outbox.mail({
        to: call.user.email,
        subject: `A ${storeNameWithNoun(name)} será excluída`,
        text: `Em ${formatDate(deletionScheduledFor, timezone)}, a ${storeNameWithNoun(name)} e todos os dados dela serão apagados. Até lá, você pode abrir essa loja e cancelar a exclusão.`,
        link: `${call.appOrigin}/configuracoes/privacidade`,
      });
      return changeStore(call, {
        deletionScheduledFor,
        catalog: { ...catalog, isPublished: false },
      });
    },
  ),

  endpoint('DELETE /company/deletion', {}, (call) => {
    demandOwner(call);
    changeStore(call, { deletionScheduledFor: null });
  }),
];

/**
 * Sends the texts only as fast as the client receives them, because the data of a large store would fill the memory.
 */
function streamOf(pieces: AsyncGenerator<string>) {
  const encoder = new TextEncoder();
  return new ReadableStream({
    async pull(stream) {
      let text = '';
      let isOver = false;
      while (!isOver && text.length < 64 * 1024) {
        const { done, value = '' } = await pieces.next();
        text += value;
        isOver = done ?? false;
      }
      stream.enqueue(encoder.encode(text));
      if (isOver) stream.close();
    },
    cancel: () => void pieces.return(undefined),
  });
}

function demandOwner({ member }: Call) {
  if (member.role !== 'owner') throw refuse.forbidden('Só o proprietário da loja pode fazer isso.');
}

/** Signs out all support staff who have the store open. */
function endSupport({ db, storeId }: Call) {
  for (const { userId } of members.find(db, { companyId: storeId })) {
    for (const { id, companyId, impersonation } of sessions.find(db, { userId })) {
      if (impersonation && companyId === storeId) sessions.remove(db, id);
    }
  }
}
