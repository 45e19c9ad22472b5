/*
 * Puts the privacy policy together from three groups of sections and hands them to `LegalLayout`,
 * which numbers and displays them. The summary and the sections are built once, when the module
 * loads.
 */
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { appName } from '#core/platform/settings.ts';
import { LegalLayout } from '../layout/LegalLayout.tsx';
import { dataSections } from './data.tsx';
import { rightsSections } from './rights.tsx';
import { sharingSections } from './sharing.tsx';

const summary = [
  'Se você tem uma loja: tratamos os dados da sua conta para prestar o serviço e somos o controlador deles.',
  `Se você compra em uma loja: a responsável pelos seus dados é a loja. O ${appName} guarda e processa esses dados em nome dela.`,
  'Não vendemos dados pessoais e não guardamos dados de cartão.',
  'A inteligência artificial nunca recebe nomes, telefones ou e-mails de clientes.',
  'O proprietário da loja baixa uma cópia dos dados e pede a exclusão da loja no próprio app.',
];

/**
 * The order here is the order on the page: the data sections take numbers 1 to 3, and the contact
 * section comes last. As a module constant, the array stays the same between renders, so the
 * scroll listeners of `useSectionInView` aren't attached anew.
 */
const sections = [...dataSections, ...sharingSections, ...rightsSections];

/** Shows the app's own privacy policy. Each shop has a separate one in its catalogue. */
export function PrivacyPolicyPage() {
  return (
    <LegalLayout
      document="privacy"
      title="Política de"
      accent="privacidade"
      lead={
        <p>
          Aqui você vê quais dados pessoais o {appName} trata, para que usa, com quem compartilha e
          como exercer seus direitos pela Lei Geral de Proteção de Dados (LGPD, Lei 13.709/2018). As
          regras para usar o app estão nos <Link to={paths.terms}>Termos de uso</Link>.
        </p>
      }
      summary={summary}
      sections={sections}
    />
  );
}
