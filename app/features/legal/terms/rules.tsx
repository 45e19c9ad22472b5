import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { appName } from '#core/platform/settings.ts';
import type { LegalSection } from '../layout/documents.ts';
import { contactEmail } from '../operator.ts';
import { Contact, MenuPath, Paragraph, Point, Points } from '../text/blocks.tsx';

/** Last sections of the terms of use, from "Inteligência artificial" to "Lei e foro". */
export const rulesSections: LegalSection[] = [
  {
    id: 'ia',
    title: 'Inteligência artificial e relatórios',
    content: (
      <Points>
        <Point>
          Alguns recursos usam inteligência artificial, como as sugestões no cadastro de produtos e
          as recomendações feitas a partir dos números da loja. As respostas podem estar erradas:
          revise antes de usar.
        </Point>
        <Point>
          Relatórios, margens, previsões de estoque e recomendações ajudam a decidir. A decisão é
          sempre da loja.
        </Point>
        <Point>
          A <Link to={`${paths.privacyPolicy}#compartilhamento`}>Política de privacidade</Link> diz
          quais dados vão para o fornecedor de inteligência artificial.
        </Point>
      </Points>
    ),
  },
  {
    id: 'uso-aceitavel',
    title: 'Uso aceitável',
    content: (
      <>
        <Paragraph>É proibido usar o {appName} para:</Paragraph>
        <Points>
          <Point>
            vender produtos ilegais, falsificados ou pirateados, ou que exijam uma autorização que a
            loja não tem;
          </Point>
          <Point>aplicar golpes ou enganar clientes;</Point>
          <Point>
            publicar conteúdo ilegal, ofensivo ou discriminatório, ou marcas, fotos e textos de
            outras pessoas sem permissão;
          </Point>
          <Point>enviar mensagens em massa a quem não concordou em recebê-las;</Point>
          <Point>
            tentar acessar dados de outras lojas, contornar limites ou a segurança, ou sobrecarregar
            o sistema;
          </Point>
          <Point>copiar, revender ou explorar o app além do que estes termos permitem.</Point>
        </Points>
        <Paragraph>
          Qualquer pessoa pode denunciar uma loja pelo link “Denunciar esta loja”, no rodapé do
          catálogo. Analisamos cada denúncia e podemos tirar o catálogo do ar, suspender ou encerrar
          a conta. Sempre que possível, explicamos o motivo à loja. Também cumprimos as ordens das
          autoridades.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'propriedade-intelectual',
    title: 'Propriedade intelectual',
    content: (
      <Points>
        <Point>
          O app, o nome {appName} como marca, o código, o design e os textos são nossos ou de quem
          nos deu licença para usá-los.
        </Point>
        <Point>
          Enquanto a conta estiver ativa, a loja tem o direito pessoal, não exclusivo e
          intransferível de usar o serviço.
        </Point>
        <Point>
          O conteúdo da loja (produtos, fotos, textos, logotipo e dados) continua sendo dela.
          Podemos guardar, processar e exibir esse conteúdo só para prestar o serviço: mostrar o
          catálogo, criar miniaturas das fotos e montar as listas de produtos para outros sites que
          a loja ativar.
        </Point>
        <Point>A loja garante que tem o direito de usar o que publica.</Point>
      </Points>
    ),
  },
  {
    id: 'disponibilidade',
    title: 'Disponibilidade e mudanças no serviço',
    content: (
      <Points>
        <Point>
          Trabalhamos para o app estar sempre no ar, mas não prometemos um serviço sem interrupções
          ou erros. Pode haver pausas para manutenção e falhas de outras empresas, como as de
          internet, hospedagem e pagamento.
        </Point>
        <Point>
          Sem internet, a frente de caixa continua registrando as vendas e as envia quando a conexão
          volta.
        </Point>
        <Point>
          De tempos em tempos, baixe uma cópia dos dados da loja em{' '}
          <MenuPath>Configurações &gt; Privacidade e dados</MenuPath>.
        </Point>
        <Point>Recursos podem mudar, melhorar ou deixar de existir.</Point>
        <Point>
          Se o serviço for encerrado, avisaremos com antecedência para que você possa baixar os
          dados.
        </Point>
      </Points>
    ),
  },
  {
    id: 'responsabilidade',
    title: 'Limites de responsabilidade',
    content: (
      <>
        <Paragraph>
          Respondemos pelos danos que causarmos, na forma da lei. Não respondemos por:
        </Paragraph>
        <Points>
          <Point>produtos, preços, atendimento, trocas e entregas da loja;</Point>
          <Point>
            serviços de outras empresas que a loja escolheu usar, como provedores de pagamento,
            Correios e transportadoras, WhatsApp, Google e Meta;
          </Point>
          <Point>diferenças entre o frete estimado e o preço cobrado por quem transporta;</Point>
          <Point>
            decisões tomadas com base em relatórios ou sugestões de inteligência artificial que a
            loja não revisou;
          </Point>
          <Point>
            prejuízos causados por senhas compartilhadas, aparelhos sem proteção ou permissões dadas
            à equipe;
          </Point>
          <Point>falhas de internet, de energia ou do aparelho.</Point>
        </Points>
        <Paragraph>
          Se você é consumidor, nada aqui reduz os direitos que o Código de Defesa do Consumidor lhe
          dá. Fora de uma relação de consumo, nossa responsabilidade total se limita ao que você
          pagou pelo serviço nos 12 meses anteriores ao dano, salvo em caso de dolo ou culpa grave.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'encerramento',
    title: 'Suspensão e encerramento',
    content: (
      <Points>
        <Point>
          O proprietário pode excluir a loja quando quiser em{' '}
          <MenuPath>Configurações &gt; Privacidade e dados</MenuPath>. O catálogo sai do ar na hora,
          e a exclusão pode ser cancelada durante 30 dias. Depois disso, os dados são apagados de
          vez, como explica a{' '}
          <Link to={`${paths.privacyPolicy}#retencao`}>Política de privacidade</Link>.
        </Point>
        <Point>Antes de excluir a loja, baixe uma cópia dos dados.</Point>
        <Point>
          Podemos suspender ou encerrar contas que descumpram estes termos ou a lei, ou que ponham
          em risco clientes, outras lojas ou a plataforma.
        </Point>
      </Points>
    ),
  },
  {
    id: 'mudancas',
    title: 'Mudanças nestes termos',
    content: (
      <Paragraph>
        Podemos atualizar estes termos quando o serviço ou a lei mudar. A versão e a data ficam no
        alto desta página. Mudanças importantes são avisadas por e-mail ou no app antes de valerem.
        Quem não concordar pode excluir a loja; continuar usando o app significa aceitar a nova
        versão.
      </Paragraph>
    ),
  },
  {
    id: 'lei-e-foro',
    title: 'Lei e foro',
    content: (
      <>
        <Paragraph>
          Estes termos seguem a lei brasileira. Se houver disputa, vale o foro do domicílio do
          consumidor, quando for o caso, ou o que a lei brasileira indicar.
        </Paragraph>
        <Paragraph>
          Antes de qualquer medida, fale com a gente: <Contact email={contactEmail} />.
        </Paragraph>
      </>
    ),
  },
];
