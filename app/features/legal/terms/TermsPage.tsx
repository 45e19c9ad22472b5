/*
 * Puts together the terms-of-use page from a short summary and three imported lists of sections,
 * and hands them to LegalLayout along with the title and a lead that links to the privacy policy.
 * The summary and the joined list are built once, when the module loads, so rendering only passes
 * them on.
 */
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { appName } from '#core/platform/settings.ts';
import { LegalLayout } from '../layout/LegalLayout.tsx';
import { rulesSections } from './rules.tsx';
import { serviceSections } from './service.tsx';
import { shopSections } from './shop.tsx';

/**
 * These lines restate promises detailed in the sections, such as no commission and freight being
 * an estimate, so change both together.
 */
const summary = [
  `O ${appName} é a ferramenta que a loja usa para vender e se organizar. Os dados e o conteúdo da loja são dela.`,
  'O dinheiro dos pagamentos online vai direto para a conta da loja no provedor de pagamento. Não cobramos comissão sobre as vendas.',
  'O frete dos Correios que aparece no catálogo é uma estimativa. Quem define quanto cobrar e faz a entrega é a loja.',
  'É proibido vender produtos ilegais e aplicar golpes. Lojas denunciadas são analisadas e podem ser suspensas.',
];

/**
 * Spread order sets the order in which the layout receives the sections.
 */
const sections = [...serviceSections, ...shopSections, ...rulesSections];

export function TermsPage() {
  return (
    <LegalLayout
      document="terms"
      title="Termos de"
      accent="uso"
      lead={
        <p>
          Estas são as regras para usar o {appName}. Ao criar uma conta ou usar o app, você concorda
          com elas. Para saber como tratamos dados pessoais, leia a{' '}
          <Link to={paths.privacyPolicy}>Política de privacidade</Link>.
        </p>
      }
      summary={summary}
      sections={sections}
    />
  );
}
