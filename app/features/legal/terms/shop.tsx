import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { appName } from '#core/platform/settings.ts';
import type { LegalSection } from '../layout/documents.ts';
import { MenuPath, Paragraph, Point, Points, Subheading } from '../text/blocks.tsx';

/** Sections about the shop's responsibilities, and how the app deals with customer data, payments and delivery. */
export const shopSections: LegalSection[] = [
  {
    id: 'responsabilidades-da-loja',
    title: 'Responsabilidades da loja',
    content: (
      <>
        <Paragraph>
          Quem vende é a loja: ela é a fornecedora perante os clientes dela. O {appName} é só a
          ferramenta. Não compramos nem revendemos os produtos e não recebemos o dinheiro das
          vendas.
        </Paragraph>
        <Paragraph>A loja responde:</Paragraph>
        <Points>
          <Point>pelos produtos, preços, ofertas e cupons;</Point>
          <Point>pelo atendimento, pelas trocas, devoluções e entregas;</Point>
          <Point>pelas informações que publica no catálogo;</Point>
          <Point>
            pelas leis do próprio negócio, como a legislação tributária, o Código de Defesa do
            Consumidor e a Lei Geral de Proteção de Dados (LGPD).
          </Point>
        </Points>
      </>
    ),
  },
  {
    id: 'dados-dos-clientes',
    title: 'Dados dos seus clientes',
    content: (
      <>
        <Paragraph>
          Pela LGPD, a loja é a <strong>controladora</strong> dos dados pessoais dos clientes dela,
          e quem opera o {appName} é o <strong>operador</strong>: tratamos esses dados só para
          prestar o serviço e seguindo as instruções da loja.
        </Paragraph>
        <Subheading>Cabe à loja</Subheading>
        <Points>
          <Point>
            Usar os dados só para fins legítimos e mandar ofertas apenas a quem concordou em
            recebê-las.
          </Point>
          <Point>
            Manter em dia a política de privacidade do catálogo, a partir do modelo em{' '}
            <MenuPath>Catálogo &gt; Política de privacidade</MenuPath>.
          </Point>
          <Point>
            Atender aos pedidos dos clientes sobre os dados deles. No app, ela pode corrigir
            cadastros, remover clientes e baixar os dados da loja.
          </Point>
        </Points>
        <Subheading>O que nós fazemos</Subheading>
        <Points>
          <Point>Não usamos esses dados para fins próprios nem os vendemos.</Point>
          <Point>
            Compartilhamos só com os fornecedores de que o serviço precisa, como explica a{' '}
            <Link to={`${paths.privacyPolicy}#compartilhamento`}>Política de privacidade</Link>.
          </Point>
          <Point>
            O suporte só entra em uma loja com a permissão dela, salvo em casos excepcionais, como
            segurança ou ordem legal. O acesso tem sempre tempo limitado e fica registrado.
          </Point>
          <Point>
            Ajudamos nos pedidos que o app não resolve sozinho, como apagar por completo os dados de
            um cliente.
          </Point>
          <Point>Avisamos a loja sem demora se houver um incidente de segurança.</Point>
          <Point>
            Depois da exclusão da loja, apagamos os dados nos prazos da{' '}
            <Link to={`${paths.privacyPolicy}#retencao`}>Política de privacidade</Link>.
          </Point>
        </Points>
      </>
    ),
  },
  {
    id: 'pagamentos-online',
    title: 'Pagamentos online no catálogo',
    content: (
      <>
        <Paragraph>
          A loja pode conectar a própria conta do Mercado Pago ou do Asaas para receber os pedidos
          do catálogo por PIX, cartão de crédito ou boleto.
        </Paragraph>
        <Points>
          <Point>
            O dinheiro vai direto para a conta da loja no provedor. Nós não recebemos, guardamos nem
            repassamos valores e não cobramos comissão.
          </Point>
          <Point>
            O provedor cobra as tarifas dele, e os termos dele valem para a loja e para os clientes.
          </Point>
          <Point>
            Os dados do cartão são digitados na página do provedor e não passam pelo app.
          </Point>
          <Point>
            As credenciais da loja ficam criptografadas e nunca voltam para o navegador. Conectar
            uma conta, trocar credenciais e estornar pedem a senha.
          </Point>
          <Point>
            O pedido online que não é pago no prazo definido pela loja é cancelado automaticamente,
            e os produtos voltam ao estoque.
          </Point>
          <Point>
            Um pagamento que chega depois do cancelamento, em dobro ou com outro valor não quita o
            pedido. O app avisa a loja, que faz o estorno no app ou no provedor.
          </Point>
          <Point>
            Confira os recebimentos no painel do provedor. Se houver diferença, vale o registro
            dele.
          </Point>
        </Points>
      </>
    ),
  },
  {
    id: 'frete',
    title: 'Frete e entregas',
    content: (
      <Points>
        <Point>
          Os preços de PAC e SEDEX do catálogo são estimativas, calculadas pelo método dos Correios
          com uma tabela de referência. O valor cobrado pelos Correios pode ser outro.
        </Point>
        <Point>Na entrega própria por distância, a distância é estimada a partir do CEP.</Point>
        <Point>
          O {appName} não é transportadora, não contrata fretes e não tem contrato de transporte com
          os Correios nem com outra empresa para as entregas da loja.
        </Point>
        <Point>
          A loja define as opções de entrega, os preços e as regras de desconto e responde por eles.
          Antes de ativar, confira tudo no simulador de frete.
        </Point>
      </Points>
    ),
  },
];
