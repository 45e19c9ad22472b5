import { appName } from '#core/platform/settings.ts';
import type { LegalSection } from '../layout/documents.ts';
import { contactEmail, operatorSentence } from '../operator.ts';
import { Contact, MenuPath, Paragraph, Point, Points } from '../text/blocks.tsx';

/** Sections about who runs the app, what the service includes, and the user's account. */
export const serviceSections: LegalSection[] = [
  {
    id: 'quem-somos',
    title: 'Quem somos',
    content: (
      <>
        <Paragraph>
          O {appName} é uma plataforma online de gestão para lojas, com frente de caixa, catálogo
          online, estoque, finanças e relatórios.
        </Paragraph>
        <Paragraph>
          Nestes termos, “{appName}”, “nós” e “nosso” querem dizer{' '}
          {operatorSentence('quem opera a plataforma')} “Você” é quem cria a conta ou usa o app,
          também em nome de uma loja.
        </Paragraph>
        <Paragraph>
          Para falar com a gente, <Contact email={contactEmail} />.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'servico',
    title: 'O serviço',
    content: (
      <>
        <Paragraph>Com o {appName}, a loja pode:</Paragraph>
        <Points>
          <Point>vender no balcão, também sem internet, e enviar recibos;</Point>
          <Point>publicar o catálogo online e receber pedidos por ele;</Point>
          <Point>
            receber pagamentos online pela conta que ela mesma tem no Mercado Pago ou no Asaas;
          </Point>
          <Point>estimar o frete das entregas;</Point>
          <Point>controlar estoque, compras, fornecedores, fiado e finanças;</Point>
          <Point>
            acompanhar relatórios e recomendações, algumas feitas com inteligência artificial.
          </Point>
        </Points>
        <Paragraph>
          O {appName} funciona no navegador e em aplicativos para Android e Windows.
        </Paragraph>
        <Paragraph>
          O app não emite nota fiscal e não substitui o contador. Os recibos e relatórios que ele
          gera não são documentos fiscais.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'conta',
    title: 'Sua conta',
    content: (
      <Points>
        <Point>
          Para criar uma conta, você precisa ter capacidade legal para contratar (em regra, 18 anos
          ou mais) e informar dados verdadeiros.
        </Point>
        <Point>
          A senha é pessoal. Convide cada pessoa da equipe com um acesso próprio e dê a ela só as
          permissões de que precisa.
        </Point>
        <Point>
          Recomendamos ativar a verificação em duas etapas em{' '}
          <MenuPath>Configurações &gt; Minha conta e segurança</MenuPath>.
        </Point>
        <Point>
          Você responde pelo que é feito na sua conta e pelas permissões que dá. Se desconfiar de
          uso indevido, troque a senha, encerre o acesso dos outros aparelhos e fale com a gente.
        </Point>
        <Point>
          Quem cria a loja é o proprietário dela: só essa pessoa pode baixar todos os dados e
          excluir a loja.
        </Point>
      </Points>
    ),
  },
];
