/*
 * Supplies the opening sections of the privacy policy as data, which `PrivacyPolicyPage` places
 * before the others. The array is built when the module loads, so the name of the operator is
 * already part of the content by then. Each `id` serves as link target, and changing one breaks
 * existing links to that section. The labels of the points are part of the sentence: those in the
 * first section end in a comma because the text runs on, the later ones in a colon.
 * `operatorSentence` adds the final period itself, which is why none follows it in the text.
 */
import { appName } from '#core/platform/settings.ts';
import type { LegalSection } from '../layout/documents.ts';
import { operatorSentence } from '../operator.ts';
import { Paragraph, Point, Points, Subheading } from '../text/blocks.tsx';
import { keepTogether } from '../text/keepTogether.ts';

/** Sections about whose data is processed, which data, and for what purposes. */
export const dataSections: LegalSection[] = [
  {
    id: 'papeis',
    title: 'Quem é responsável pelos dados',
    content: (
      <>
        <Paragraph>O {appName} lida com dados pessoais em dois papéis:</Paragraph>
        <Points>
          <Point label="Controlador,">
            dos dados de quem usa o app (proprietários e equipe das lojas) para conta, suporte e
            segurança. O controlador é {operatorSentence(`quem opera o ${appName}`)}
          </Point>
          <Point label="Operador,">
            dos dados que cada loja registra sobre os clientes, as vendas e os pedidos do catálogo.
            Nesse caso, a controladora é a loja.
          </Point>
        </Points>
        <Paragraph>
          Comprou em uma loja? Fale primeiro com ela. A política de privacidade da loja fica no
          rodapé do catálogo.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'dados',
    title: 'Quais dados tratamos',
    content: (
      <>
        <Subheading>Quando somos controlador</Subheading>
        <Points>
          <Point label="Conta:">
            nome, e-mail, telefone (opcional), senha, guardada só de forma irreversível, e o segredo
            da verificação em duas etapas, guardado criptografado.
          </Point>
          <Point label="Loja:">
            nome, razão social, CPF ou CNPJ, inscrição estadual, contatos, endereço, localização
            aproximada calculada a partir do CEP, logotipo e configurações.
          </Point>
          <Point label="Uso e segurança:">
            endereço IP, data e hora de acesso, navegador e aparelho, aparelhos conectados, registro
            de atividades e mensagens enviadas pela Ajuda.
          </Point>
          <Point label="Denúncias de lojas:">
            motivo, relato, contato (opcional), IP e navegador. A loja denunciada nunca vê quem
            denunciou.
          </Point>
        </Points>
        <Subheading>Quando somos operador, em nome da loja</Subheading>
        <Points>
          <Point label="Operação da loja:">
            produtos, estoque, vendas, fiado, finanças, fornecedores, compras, extratos bancários
            importados e, de cada pessoa da equipe, função, permissões, comissão e vendas.
          </Point>
          <Point label="Clientes da loja:">
            nome, telefone ou WhatsApp, e-mail, CPF, data de nascimento, endereço, observações,
            histórico de compras, saldo do fiado e consentimento para receber ofertas.
          </Point>
          <Point label="Pedidos do catálogo:">
            nome, WhatsApp, e-mail (opcional), CPF ou CNPJ quando o provedor de pagamento exige,
            endereço de entrega, itens, forma de pagamento, observações, consentimento para receber
            ofertas, IP e navegador usados no pedido.
          </Point>
          <Point label="Pagamentos online:">
            valor, forma de pagamento, situação, tarifa e código do pagamento no provedor. Nunca o
            número, a validade ou o código de segurança do cartão: eles são digitados na página do
            provedor.
          </Point>
        </Points>
      </>
    ),
  },
  {
    id: 'finalidades',
    title: 'Para que usamos os dados',
    content: (
      <>
        <Paragraph>Cada uso se apoia em uma base legal do art. 7º da LGPD:</Paragraph>
        <PurposeList />
      </>
    ),
  },
];

/**
 * Pairs each use of personal data with its legal basis, in the order shown. `purpose` stands alone
 * on its line and has no final period. It is also the React key, so it must be unique. `basis`
 * continues the words "Base legal:", so it starts in lower case and ends with a period:
 * 'consentimento do cliente.' becomes "Base legal: consentimento do cliente." The constant may
 * stand below `dataSections`, although that array is built first, because the array only creates
 * the `PurposeList` element. The purposes are read later, when it renders.
 */
const purposes = [
  {
    purpose: 'Manter a conta, prestar o serviço e dar suporte',
    basis: 'execução de contrato.',
  },
  {
    purpose: 'Guardar os registros de acesso',
    basis: 'obrigação legal (Marco Civil da Internet, art. 15).',
  },
  {
    purpose: 'Avisar sobre a conta, a segurança e os pedidos',
    basis: 'execução de contrato.',
  },
  {
    purpose:
      'Proteger as contas, prevenir fraudes e abusos, analisar denúncias e manter o registro de atividades',
    basis: 'legítimo interesse e exercício regular de direitos.',
  },
  {
    purpose: 'Melhorar o serviço com sugestões e números de uso agregados',
    basis: 'legítimo interesse.',
  },
  {
    purpose: 'Processar os dados dos clientes e da operação de cada loja',
    basis: 'a que a loja, como controladora, definir.',
  },
  {
    purpose: 'Enviar as ofertas de uma loja aos clientes dela',
    basis: 'consentimento do cliente.',
  },
  {
    purpose:
      'Medir visitas ao catálogo e anúncios com o Google Analytics e o Meta Pixel que a loja configurar',
    basis: 'consentimento no aviso de cookies do catálogo.',
  },
];

/**
 * Shows the purposes as a bordered list, with the basis in smaller type below each. It has to
 * remain a function declaration, or else move above `dataSections`: that array refers to it while
 * the module is still loading, and a `const` further down couldn't be read yet. The prefix is
 * joined to the basis before `keepTogether` is called, so that the helper gets the whole line as
 * one string.
 */
function PurposeList() {
  return (
    <ul className="divide-y divide-line rounded-2xl border border-line bg-surface">
      {purposes.map(({ purpose, basis }) => (
        <li key={purpose} className="px-4 py-3">
          <p className="font-medium">{keepTogether(purpose)}</p>
          <p className="text-label text-ink-2">{keepTogether(`Base legal: ${basis}`)}</p>
        </li>
      ))}
    </ul>
  );
}
