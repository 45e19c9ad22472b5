/*
 * Supplies the closing sections of the privacy policy, from people's rights to the contact
 * details. What they say depends on the settings read in `operator.ts`, each of which can be
 * empty. Without a privacy address, the sentence that offers shop customers a contact disappears
 * along with its leading space. Without company details, the paragraph about the controller is
 * left out. `withFinalPeriod` ends that paragraph, since an identity may or may not end in a
 * period: "Boa Loja Ltda." has one, an address such as "Recife/PE" has none. `Officer` handles its
 * own cases when it renders.
 */
import { withFinalPeriod } from '@torvi/contracts';
import { appName } from '#core/platform/settings.ts';
import type { LegalSection } from '../layout/documents.ts';
import { dataAuthorityUrl, operatorIdentity, privacyEmail, privacyOfficer } from '../operator.ts';
import {
  Contact,
  MailLink,
  MenuPath,
  Paragraph,
  Point,
  Points,
  Subheading,
} from '../text/blocks.tsx';

/** Sections about people's rights to their data, and whom to contact. */
export const rightsSections: LegalSection[] = [
  {
    id: 'direitos',
    title: 'Seus direitos',
    content: (
      <>
        <Paragraph>Pelo art. 18 da LGPD, você pode pedir:</Paragraph>
        <Points>
          <Point>a confirmação de que tratamos seus dados e o acesso a eles;</Point>
          <Point>a correção de dados incompletos, errados ou desatualizados;</Point>
          <Point>
            a anonimização, o bloqueio ou a exclusão de dados desnecessários ou tratados contra a
            lei;
          </Point>
          <Point>a portabilidade dos dados;</Point>
          <Point>
            a exclusão dos dados tratados com seu consentimento, que você pode retirar quando
            quiser;
          </Point>
          <Point>a informação de com quem compartilhamos seus dados;</Point>
          <Point>providências à ANPD, por meio de uma reclamação.</Point>
        </Points>
        <Subheading>Como pedir</Subheading>
        <Points>
          <Point label={`Se você tem conta no ${appName}:`}>
            corrija seu perfil em <MenuPath>Configurações &gt; Minha conta e segurança</MenuPath>.
            Em <MenuPath>Configurações &gt; Privacidade e dados</MenuPath>, o proprietário baixa uma
            cópia dos dados da loja (produtos, clientes, vendas, fiado, cupons, finanças e caixa, em
            JSON) e pede a exclusão da loja. Para outros pedidos, <Contact email={privacyEmail} />.
          </Point>
          <Point label="Se você é cliente de uma loja:">
            fale primeiro com ela, que é a controladora dos seus dados. Nós a ajudamos a atender o
            seu pedido.
            {privacyEmail && (
              <>
                {' '}
                Se não conseguir contato com a loja, escreva para{' '}
                <MailLink address={privacyEmail} />.
              </>
            )}
          </Point>
        </Points>
        <Paragraph>
          Podemos confirmar sua identidade antes de responder. As respostas seguem os prazos da
          LGPD.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'cookies',
    title: 'Cookies e dados no aparelho',
    content: (
      <>
        <Subheading>No app</Subheading>
        <Paragraph>
          Usamos só o essencial: um cookie de acesso, que mantém você conectado (no app para
          Android, uma credencial protegida no aparelho), outro que reconhece o aparelho quando você
          entra de novo, o tema e outras preferências de tela. Para vender sem internet, o aparelho
          também guarda os produtos, as categorias, os nomes da equipe, a venda em andamento e as
          vendas ainda não enviadas, com os clientes delas.
        </Paragraph>
        <Paragraph>
          O app não tem cookies de publicidade nem de medição. Use-o em aparelhos de confiança e
          saia da conta nos que são compartilhados.
        </Paragraph>
        <Subheading>No catálogo das lojas</Subheading>
        <Paragraph>
          O carrinho e a escolha sobre cookies ficam no navegador do visitante. As ferramentas de
          medição e publicidade da loja só são carregadas depois que ele toca em “Aceito” no aviso
          de cookies. A escolha pode ser mudada em “Preferências de cookies”, no rodapé do catálogo.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'criancas',
    title: 'Crianças e adolescentes',
    content: (
      <>
        <Paragraph>
          O {appName} é feito para lojas e não se destina a menores de 18 anos. Não coletamos dados
          de crianças de propósito. Se souber de uma conta criada por um menor de idade, avise a
          gente.
        </Paragraph>
        <Paragraph>
          A loja que cadastra crianças ou adolescentes como clientes deve seguir o art. 14 da LGPD e
          agir no melhor interesse deles.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'mudancas',
    title: 'Mudanças nesta política',
    content: (
      <Paragraph>
        Podemos atualizar esta política quando o serviço ou a lei mudar. A versão e a data ficam no
        alto desta página. Mudanças importantes são avisadas por e-mail ou no app antes de valerem.
      </Paragraph>
    ),
  },
  {
    id: 'contato',
    title: 'Encarregado e contato',
    content: (
      <>
        <Officer />
        {operatorIdentity && (
          <Paragraph>
            Controlador dos dados das contas: {withFinalPeriod(operatorIdentity)}
          </Paragraph>
        )}
        <Paragraph>
          Se você é cliente de uma loja, fale primeiro com ela sobre os seus dados.
        </Paragraph>
        <Paragraph>
          Se o seu pedido não for atendido, você pode procurar a{' '}
          <a href={dataAuthorityUrl} target="_blank" rel="noreferrer">
            Autoridade Nacional de Proteção de Dados (ANPD)
          </a>
          .
        </Paragraph>
      </>
    ),
  },
];

/** Names the data protection officer, as the law requires. */
function Officer() {
  // The setting has been trimmed, so a value of spaces only counts as empty here too. With no name
  // to give, the paragraph still mentions the role and leaves the way to get in touch to
  // `Contact`. That component receives the address even when it is empty, unlike `MailLink`, which
  // this code renders only after checking that there is one. The period after `Contact` belongs to
  // this sentence, so the component's text has to fit in before it.
  if (!privacyOfficer) {
    return (
      <Paragraph>
        Para falar com o encarregado pelos dados pessoais (art. 41 da LGPD),{' '}
        <Contact email={privacyEmail} />.
      </Paragraph>
    );
  }
  // From here on there is a name. It is shown as set, followed by a period, so the setting
  // shouldn't end in one. `privacyEmail` already falls back to the support address: if only that
  // one is set, the link shows it. The hint about the Ajuda therefore appears only when both
  // addresses are empty. The explicit space after the name's period is needed, because JSX drops
  // the line break before the condition, and the two sentences would run together.
  return (
    <Paragraph>
      O encarregado pelos dados pessoais (art. 41 da LGPD) é {privacyOfficer}.{' '}
      {privacyEmail ? (
        <>
          Contato: <MailLink address={privacyEmail} />
        </>
      ) : (
        'Para falar com ele, use a Ajuda, dentro do app.'
      )}
    </Paragraph>
  );
}
