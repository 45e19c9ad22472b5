import { brandConfig, type Role, roleLabels, storeNameWithNoun } from '@torvi/contracts';

export function inviteMessage(storeName: string, role: Role, link: string): string {
  return `Olá! Este é o seu convite para a equipe da ${storeNameWithNoun(storeName)} no ${brandConfig.name}, como ${roleLabels[role]}. Crie seu acesso por este link (vale por 7 dias): ${link}`;
}
