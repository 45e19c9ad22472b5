/*
 * Holds the addresses and wording of the legal documents, from which the layout builds its links
 * and the window title. `LegalDocument` is derived from the keys, so a new entry extends the type
 * by itself.
 */
import type { ReactNode } from 'react';
import { paths } from '#core/navigation/paths.ts';
import { appName } from '#core/platform/settings.ts';

export const legalDocuments = {
  terms: {
    path: paths.terms,
    label: 'Termos de uso',
    shortLabel: 'Termos de uso',
    teaser: `As regras para usar o ${appName}: conta, pagamentos, frete e responsabilidades.`,
  },
  privacy: {
    path: paths.privacyPolicy,
    label: 'Política de privacidade',
    shortLabel: 'Privacidade',
    teaser: `Como o ${appName} trata os dados de quem usa o app e dos clientes das lojas.`,
  },
};

export type LegalDocument = keyof typeof legalDocuments;

export interface LegalSection {
  /** Id of the section's element, for links such as `/privacidade#retencao`. */
  id: string;
  title: string;
  content: ReactNode;
}
