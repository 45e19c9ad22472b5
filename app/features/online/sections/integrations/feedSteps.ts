/**
 * Holds the instructions for registering a feed, one list for each platform, in the order the user
 * follows them. Some steps speak of the link "acima", so the lists must be shown below the field
 * with the link.
 */
export const googleFeedSteps = [
  'Acesse merchants.google.com com a conta Google da loja (crie a conta do Merchant Center, se ainda não tiver).',
  'Vá em Produtos › Fontes de dados e toque em "Adicionar fonte de produtos".',
  'Escolha adicionar produtos de um arquivo e a opção "Inserir um link" (busca programada).',
  'Cole o link do feed acima e programe a atualização diária.',
  'Aguarde a análise do Google. Pode levar até 3 dias úteis.',
];

/**
 * The wording follows the menus of Meta's own pages, so it has to change when they do.
 */
export const metaFeedSteps = [
  'Acesse o Gerenciador de Comércio (business.facebook.com/commerce) e crie um catálogo do tipo "E-commerce".',
  'Em Catálogo › Fontes de dados, toque em "Adicionar itens" e escolha "Feed de dados".',
  'Selecione "Usar um URL", cole o link do feed acima e defina a atualização diária (moeda: BRL).',
  'Para marcar produtos nos posts e stories, conecte o catálogo à conta do Instagram em Compras no Instagram.',
];
