import { appName } from '#core/platform/settings.ts';
import type { LegalSection } from '../layout/documents.ts';
import { MenuPath, Paragraph, Point, Points } from '../text/blocks.tsx';

/** Sections about who receives the data, how long it is kept, and how it is protected. */
export const sharingSections: LegalSection[] = [
  {
    id: 'compartilhamento',
    title: 'Com quem compartilhamos',
    content: (
      <>
        <Paragraph>
          Não vendemos dados pessoais. Cada um dos destinatários abaixo recebe só o necessário:
        </Paragraph>
        <Points>
          <Point label="Hospedagem e infraestrutura:">
            guardam e processam os dados do serviço.
          </Point>
          <Point label="Envio de e-mails:">recebe o endereço e o texto de cada mensagem.</Point>
          <Point label="Provedor de pagamento da loja (Mercado Pago ou Asaas):">
            recebe o valor, a descrição do pedido e os dados de quem paga que ele exigir.
          </Point>
          <Point label="Consulta de CEP e endereços:">
            um serviço público de CEP e um serviço de mapas recebem só o CEP ou o endereço.
          </Point>
          <Point label="Inteligência artificial:">
            o fornecedor recebe fotos e textos de produtos, o nome da loja e as categorias para
            sugerir cadastros, e números agregados de vendas e estoque com nomes de produtos para o
            resumo da loja. Dados de clientes, nunca.
          </Point>
          <Point label="Ferramentas de medição da loja:">
            só são carregadas depois que o visitante aceita o aviso de cookies.
          </Point>
          <Point label="Autoridades:">quando a lei ou uma ordem judicial exige.</Point>
        </Points>
        <Paragraph>
          O WhatsApp não recebe nada de nós: o app só abre o WhatsApp do aparelho com uma mensagem
          pronta, que a loja decide enviar.
        </Paragraph>
        <Paragraph>
          O suporte só entra em uma loja com a permissão do proprietário, dada em{' '}
          <MenuPath>Configurações &gt; Privacidade e dados</MenuPath>, por no máximo 30 minutos e
          com registro no histórico da loja. Fora disso, só em casos excepcionais, como segurança ou
          ordem legal, também registrados.
        </Paragraph>
      </>
    ),
  },
  {
    id: 'transferencia-internacional',
    title: 'Transferência internacional',
    content: (
      <Paragraph>
        Alguns fornecedores processam dados fora do Brasil: o de inteligência artificial nos Estados
        Unidos e o de mapas no Reino Unido. Os provedores de pagamento e as ferramentas de medição
        da loja também podem fazer isso. Essas transferências seguem o art. 33 da LGPD, e enviamos
        só o mínimo necessário.
      </Paragraph>
    ),
  },
  {
    id: 'retencao',
    title: 'Por quanto tempo guardamos',
    content: (
      <Points>
        <Point label="Conta e loja:">enquanto a conta estiver ativa.</Point>
        <Point label="Exclusão da loja:">
          o catálogo sai do ar na hora. Durante 30 dias a exclusão pode ser cancelada; depois, os
          dados e arquivos da loja, inclusive os dos clientes, são apagados de vez.
        </Point>
        <Point label="Cópias de segurança:">
          são substituídas automaticamente. O que foi apagado sai delas em até 30 dias.
        </Point>
        <Point label="Registros de acesso:">
          pelo menos 6 meses, como manda o art. 15 do Marco Civil da Internet.
        </Point>
        <Point label="Registro de atividades:">
          não pode ser alterado nem apagado e continua guardado depois da exclusão da loja, para
          segurança e defesa de direitos.
        </Point>
        <Point label="Seu cadastro de acesso:">
          nome, e-mail e senha continuam guardados depois da exclusão da loja, porque você pode
          fazer parte de outras. Apagamos se você pedir.
        </Point>
        <Point label="Clientes removidos pela loja:">
          o nome e o contato anotados na venda continuam nos pedidos já feitos. A loja pode nos
          pedir que sejam apagados por completo.
        </Point>
      </Points>
    ),
  },
  {
    id: 'seguranca',
    title: 'Como protegemos os dados',
    content: (
      <>
        <Points>
          <Point>
            Os dados de cada loja ficam isolados dos das outras no banco de dados, com segurança por
            linha.
          </Point>
          <Point>Toda conexão usa HTTPS.</Point>
          <Point>
            As senhas são guardadas só de forma irreversível (Argon2id), e tentativas repetidas
            bloqueiam o acesso por um tempo cada vez maior.
          </Point>
          <Point>
            A verificação em duas etapas está disponível para todas as contas e é obrigatória para a
            nossa equipe de administração.
          </Point>
          <Point>
            As credenciais de pagamento das lojas e os segredos da verificação em duas etapas são
            criptografados com AES-256-GCM. As credenciais nunca voltam para o navegador.
          </Point>
          <Point>
            Cada item do registro de atividades é encadeado ao anterior, o que revela qualquer
            alteração.
          </Point>
          <Point>Fazemos cópias de segurança todos os dias.</Point>
          <Point>
            As fotos enviadas são reprocessadas, e os dados de localização são removidos delas.
          </Point>
          <Point>
            O suporte só acessa uma loja com permissão, por tempo limitado e com registro.
          </Point>
        </Points>
        <Paragraph>
          Se um incidente de segurança puder causar risco ou dano relevante a dados de contas do{' '}
          {appName}, avisamos a Autoridade Nacional de Proteção de Dados (ANPD) e as pessoas
          afetadas, como a lei exige. Se atingir dados de clientes de uma loja, avisamos a loja sem
          demora e a ajudamos com os avisos que ela deve fazer como controladora.
        </Paragraph>
      </>
    ),
  },
];
