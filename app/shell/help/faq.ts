import { appName } from '#core/platform/settings.ts';

/** Topics of the questions, in the order of their filter buttons. */
export const faqTopics = [
  'Vender',
  'Estoque e grade',
  'Fiado',
  'Catálogo e pedidos',
  'Pix',
  'Cupons',
  'Caixa',
  'Equipe',
  'Segurança e LGPD',
  'Celular e computador',
] as const;
export type FaqTopic = (typeof faqTopics)[number];

export interface FaqEntry {
  topic: FaqTopic;
  q: string;
  /** Answer to the question. "{APP}" is replaced by the app's name. */
  a: string;
}

const entries: FaqEntry[] = [
  {
    topic: 'Vender',
    q: 'Como faço uma venda?',
    a: 'Abra Vender, toque nos produtos (ou bipe o código de barras) e depois em “Cobrar”. Escolha a forma de pagamento e conclua. Na tela seguinte dá para mandar o recibo pelo WhatsApp ou imprimir.',
  },
  {
    topic: 'Vender',
    q: 'Dá para vender sem internet?',
    a: 'Dá. A venda fica guardada no aparelho e é enviada sozinha quando a conexão volta e o {APP} está aberto.\nEnquanto houver venda esperando, a tela Vender mostra um aviso. Não limpe os dados do navegador antes de ele sumir.',
  },
  {
    topic: 'Vender',
    q: 'Como dou desconto, troco uma peça ou cancelo uma venda?',
    a: 'Desconto na venda toda: no carrinho, toque em “Desconto”. Em um item só: toque no item e mude o preço.\nPara cancelar uma venda já feita, abra Histórico, toque na venda e, em “Mais opções”, escolha “Cancelar venda”. Você decide se as peças voltam para o estoque e se o pagamento é estornado.\nTrocas e devoluções ficam no mesmo menu: em “Trocar ou devolver itens”, marque o que voltou e escolha entre vale-troca, devolução em dinheiro ou outra peça.',
  },
  {
    topic: 'Vender',
    q: 'Como funciona a venda condicional (malinha)?',
    a: 'Quem compra leva as peças para provar em casa e devolve o que não quiser. Monte o carrinho em Vender, toque em “Mais opções” e escolha “Condicional (malinha)”. Informe quem leva e o dia da devolução: as peças saem do estoque na hora.\nNa volta, abra a condicional em Pedidos, toque em “Fechar condicional”, marque o que foi devolvido e receba o resto.',
  },
  {
    topic: 'Estoque e grade',
    q: 'Como cadastro um produto com tamanhos e cores?',
    a: 'Em Produtos, abra ou crie o produto e adicione Tamanho e Cor em “Variantes”. A grade com todas as combinações é criada sozinha, cada uma com o seu estoque.\nUsa sempre os mesmos tamanhos? Salve um modelo em Configurações > Produtos > Variações (grade) e aplique com um toque nos próximos produtos.',
  },
  {
    topic: 'Estoque e grade',
    q: 'Chegou mercadoria. Como dou entrada no estoque?',
    a: 'Para poucas peças: em Produtos, abra o produto, vá na aba Estoque e toque em “Entrada”.\nPara uma compra de fornecedor, use Compras: você digita os itens ou importa a nota (NF-e) e, quando recebe a mercadoria, o estoque e o custo se atualizam juntos.',
  },
  {
    topic: 'Estoque e grade',
    q: 'O app avisa quando um produto está acabando?',
    a: 'Avisa. Abra o produto, vá na aba Estoque, ligue “Gerenciar estoque” e defina o “Estoque mínimo”. Quando o saldo chegar nesse número, você recebe um aviso.\nPara ver todos de uma vez, abra Produtos, vá na aba Estoque e filtre por “Estoque baixo”.',
  },
  {
    topic: 'Fiado',
    q: 'Como vendo fiado e recebo depois?',
    a: 'Na ficha do cliente, ligue “Pode comprar fiado”. Na hora de cobrar, escolha o cliente e a forma de pagamento Fiado.\nQuando ele pagar, abra a ficha em Clientes, toque em “Receber” e informe o valor. Pode ser só uma parte: o saldo se ajusta sozinho.',
  },
  {
    topic: 'Fiado',
    q: 'Como mando o extrato do fiado pelo WhatsApp?',
    a: 'Em Clientes, abra a ficha e toque em “Enviar extrato”. O WhatsApp abre com a mensagem pronta e o link do extrato do cliente. É só enviar.',
  },
  {
    topic: 'Catálogo e pedidos',
    q: 'O que é o catálogo online?',
    a: 'É a sua loja em um link. O cliente vê os produtos no celular, monta a sacola e manda o pedido para você.\nAbra Catálogo, ligue “Publicar Catálogo Online” e divulgue o link ou o QR Code no WhatsApp e no Instagram.',
  },
  {
    topic: 'Catálogo e pedidos',
    q: 'Como recebo e confirmo os pedidos do catálogo?',
    a: 'Eles chegam em Pedidos, na aba Novos, com aviso sonoro. Abra o pedido, confira os itens e toque em “Confirmar pedido”.\nNão ouviu o aviso? Veja se “Som ao chegar pedido” está ligado em Configurações > Geral.',
  },
  {
    topic: 'Catálogo e pedidos',
    q: 'Como cobro a entrega?',
    a: 'Em Configurações > Frete e entrega, ligue “Fazer entregas” e escolha: valor fixo, por bairro, por distância, grátis ou a combinar. Para vender para longe, ligue também o envio pelos Correios.\nNa venda de balcão, toque em “Entrega” no carrinho e informe a taxa.',
  },
  {
    topic: 'Pix',
    q: 'Como recebo por Pix na loja?',
    a: 'Em Configurações > Formas de pagamento e Pix, ligue “Cobrar com QR Code Pix” e cadastre a sua chave. Toque em “Testar QR Code”, pague R$ 1,00 e veja se o dinheiro caiu na conta certa.\nDepois é só escolher Pix na hora de cobrar: o QR Code já aparece com o valor da venda.',
  },
  {
    topic: 'Pix',
    q: 'O app confirma que o Pix caiu?',
    a: 'Na venda de balcão, não. O Pix vai direto para a sua conta, sem passar pelo {APP}. Antes de entregar a mercadoria, confira no app do seu banco: não confie só no comprovante que o cliente mostra.\nSó o pagamento online do catálogo, com Mercado Pago ou Asaas, se confirma sozinho.',
  },
  {
    topic: 'Cupons',
    q: 'Como crio um cupom de desconto?',
    a: 'Abra Cupons e toque em “Criar cupom”. Escolha o código, o desconto (porcentagem, valor fixo ou frete grátis), até quando vale e se vale no catálogo, no balcão ou nos dois.\nNa venda de balcão, toque em “Cupom” no carrinho e digite o código.',
  },
  {
    topic: 'Caixa',
    q: 'Como abro e fecho o caixa?',
    a: 'Em Finanças > Caixa, informe o troco que está na gaveta e toque em “Abrir caixa”.\nNo fim do dia, toque em “Fechar caixa”, conte o dinheiro e digite o total. Você vê na hora se confere, se sobrou ou se faltou.',
  },
  {
    topic: 'Caixa',
    q: 'Tirei ou coloquei dinheiro na gaveta. Como anoto?',
    a: 'Com o caixa aberto, vá em Finanças > Caixa. Tirou dinheiro (para o banco, para um fornecedor)? Toque em “Sangria”. Colocou mais troco? Toque em “Suprimento”. Assim o fechamento bate.',
  },
  {
    topic: 'Equipe',
    q: 'Como coloco um funcionário no app?',
    a: 'Em Equipe, toque em “Convidar pessoa”, digite o e-mail e escolha o papel, como Vendedor ou Gerente. A pessoa recebe um link para criar a própria senha. O link vale por 7 dias, e você também pode mandar pelo WhatsApp.',
  },
  {
    topic: 'Equipe',
    q: 'Posso limitar o que o vendedor vê e faz?',
    a: 'Pode. Em Equipe, toque na pessoa e ligue ou desligue cada permissão: ver custo e lucro, dar descontos, cancelar vendas e outras. Ali você também define o desconto máximo dela.',
  },
  {
    topic: 'Segurança e LGPD',
    q: 'Os dados da minha loja estão protegidos?',
    a: 'Cada pessoa entra com a própria senha e só vê o que você permitir. Para proteger ainda mais, ative a verificação em duas etapas em Configurações > Minha conta e segurança.\nEm Configurações > Registro de atividades, você acompanha quem fez o quê na loja.',
  },
  {
    topic: 'Segurança e LGPD',
    q: 'Posso baixar ou apagar os dados da loja?',
    a: 'Pode, os dados são seus. Em Configurações > Privacidade e dados, o proprietário baixa uma cópia de tudo ou pede a exclusão da loja. A exclusão só acontece depois de 30 dias, e até lá dá para desistir.',
  },
  {
    topic: 'Celular e computador',
    q: 'Preciso instalar alguma coisa?',
    a: 'Não. O {APP} funciona direto no navegador, no celular e no computador. Se preferir abrir por um ícone, como os outros apps, siga o passo a passo “Instalar no celular”, mais abaixo nesta página.',
  },
  {
    topic: 'Celular e computador',
    q: 'Posso usar em mais de um aparelho ao mesmo tempo?',
    a: 'Pode. Entre com o mesmo e-mail e senha no celular, no tablet e no computador: vendas, estoque e clientes aparecem em todos. Para funcionários, crie um acesso para cada um em Equipe.',
  },
  {
    topic: 'Celular e computador',
    q: 'Funciona com impressora térmica e leitor de código de barras?',
    a: 'Funciona. Ligue o leitor USB no computador, abra Vender e bipe: não precisa configurar nada. No celular, a câmera lê o código.\nPara a impressora, escolha o papel (58 mm ou 80 mm) em Configurações > Meu recibo e imprima um recibo de teste.',
  },
];

export const faq: readonly FaqEntry[] = entries.map((entry) => ({
  ...entry,
  a: entry.a.replaceAll('{APP}', appName),
}));
