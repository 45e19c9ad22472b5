import { greeting, storeNameWithNoun } from '@torvi/contracts';
import type { Call } from '../server/call.ts';
import { currentStore } from '../stores/currentStore.ts';
import { createLink } from './links.ts';
import { limitMails } from './rateLimits.ts';
import type { StoredUser } from './users.ts';

export function mailPasswordReset(call: Call, user: StoredUser) {
  const token = createLink(call.db, 'reset-password', { userId: user.id });
  call.outbox.mail({
    to: user.email,
    subject: 'Crie uma nova senha',
    text: 'Alguém pediu uma nova senha para sua conta no Torvi. Se não foi você, ignore este e-mail.',
    link: `${call.appOrigin}/redefinir-senha?token=${token}`,
  });
}

export function mailVerification(call: Call, user: StoredUser) {
  const token = createLink(call.db, 'verify-email', { userId: user.id });
  call.outbox.mail({
    to: user.email,
    subject: 'Confirme seu e-mail',
    text: `${greeting(user.name)} Confirme que este e-mail é seu. Se você não abriu uma conta no Torvi, ignore esta mensagem.`,
    link: `${call.appOrigin}/verificar-email?token=${token}`,
  });
}

/** Sends an invitation by e-mail. Returns the invitation's URL, which the inviter may also pass on in person. */
export function mailInvite(call: Call, email: string, token: string): string {
  limitMails(call, email);
  const team = `equipe da ${storeNameWithNoun(currentStore(call).name)}`;
  const link = `${call.appOrigin}/convite/${token}`;
  call.outbox.mail({
    to: email,
    subject: `Convite para a ${team}`,
    text: `${call.user.name} convidou você para a ${team} no Torvi. O convite vale por 7 dias.`,
    link,
  });
  return link;
}
