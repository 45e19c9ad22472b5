export interface PreparedGoods {
  /** Words that identify this kind of product, with their accents. */
  words: readonly string[];
  category: string;
  tags: readonly string[];
  option?: { name: string; values: readonly string[] };
  description: string;
}

const letters = { name: 'Tamanho', values: ['P', 'M', 'G', 'GG'] };

/** Prepared suggestions, of which the first with a matching word is used. */
export const preparedGoods: readonly PreparedGoods[] = [
  {
    words: ['legging', 'leggings'],
    category: 'Leggings',
    tags: ['academia', 'treino', 'cintura alta'],
    option: letters,
    description:
      'Legging confortável, que acompanha cada movimento e veste bem do treino ao passeio.\n\nO cós firme fica no lugar e o tecido macio não aperta. Combine com um top ou com uma camiseta solta.',
  },
  {
    words: ['top', 'tops', 'cropped'],
    category: 'Tops',
    tags: ['academia', 'treino', 'sustentação'],
    option: letters,
    description:
      'Top com boa sustentação e toque macio, para treinar sem se preocupar com a roupa.\n\nFica bonito sozinho ou por baixo de uma regata.',
  },
  {
    words: ['biquíni', 'maiô', 'sunga', 'saída de praia'],
    category: 'Moda praia',
    tags: ['praia', 'piscina', 'verão'],
    option: letters,
    description:
      'Peça leve e bem-acabada para aproveitar a praia e a piscina com conforto.\n\nDepois do uso, lave com água doce e seque à sombra para conservar a cor.',
  },
  {
    words: ['vestido', 'macacão', 'saia'],
    category: 'Vestidos e macacões',
    tags: ['casual', 'feminino', 'verão'],
    option: letters,
    description:
      'Peça única que resolve o visual em um minuto: leve, confortável e com bom caimento.\n\nVai bem com tênis durante o dia e com sandália à noite.',
  },
  {
    words: ['jaqueta', 'moletom', 'casaco', 'blusão', 'cardigã'],
    category: 'Jaquetas',
    tags: ['inverno', 'frio', 'casual'],
    option: letters,
    description:
      'Para os dias mais frescos: aquece sem pesar e combina com tudo.\n\nTem modelagem confortável, ideal para usar por cima de outras peças.',
  },
  {
    words: ['short', 'shorts', 'bermuda'],
    category: 'Shorts',
    tags: ['verão', 'treino', 'casual'],
    option: letters,
    description:
      'Leve e fresco, com elástico confortável e liberdade para se mexer.\n\nBom para o treino, para a praia e para os dias de calor.',
  },
  {
    words: ['calça', 'jeans', 'pantalona'],
    category: 'Calças',
    tags: ['casual', 'dia a dia'],
    option: { name: 'Tamanho', values: ['36', '38', '40', '42', '44'] },
    description:
      'Calça de bom caimento, feita para usar o dia inteiro.\n\nCombina com camiseta no dia a dia e com camisa quando a ocasião pede mais.',
  },
  {
    words: ['camiseta', 'regata', 'blusa', 'camisa', 'baby look'],
    category: 'Camisetas e regatas',
    tags: ['básica', 'dia a dia', 'confortável'],
    option: letters,
    description:
      'Peça versátil, de tecido macio e caimento leve, que vai bem em qualquer ocasião.\n\nFácil de combinar e de cuidar: lave do avesso e seque à sombra.',
  },
  {
    words: ['tênis', 'chinelo', 'sandália', 'sapato', 'sapatilha', 'bota', 'rasteirinha'],
    category: 'Calçados',
    tags: ['conforto', 'dia a dia'],
    option: { name: 'Numeração', values: ['34', '35', '36', '37', '38', '39', '40'] },
    description:
      'Confortável desde o primeiro passo, com palmilha macia e solado que dá firmeza.\n\nEm dúvida entre dois números? Escolha o maior.',
  },
  {
    words: ['bolsa', 'mochila', 'carteira', 'necessaire'],
    category: 'Acessórios',
    tags: ['acessório', 'dia a dia', 'presente'],
    description:
      'Espaço para o que você precisa, com acabamento caprichado e fecho seguro.\n\nPrática para o trabalho, a academia e os passeios.',
  },
  {
    words: ['boné', 'chapéu', 'viseira', 'gorro', 'óculos'],
    category: 'Acessórios',
    tags: ['acessório', 'sol', 'passeio'],
    description:
      'O toque final do visual, que ainda protege do sol.\n\nLeve e confortável, para usar todos os dias.',
  },
  {
    words: ['garrafa', 'squeeze', 'caneca', 'copo', 'xícara'],
    category: 'Acessórios',
    tags: ['bebida', 'casa', 'presente'],
    description:
      'Companhia para a água, o café ou o suco, em casa e fora dela.\n\nFácil de lavar e com tamanho bom para o dia a dia.',
  },
  {
    words: ['meia', 'meias'],
    category: 'Acessórios',
    tags: ['meia', 'conforto'],
    description:
      'Macia por dentro e firme no pé, sem marcar e sem escorregar.\n\nVai bem no treino e no dia a dia.',
  },
  {
    words: ['brinco', 'colar', 'pulseira', 'anel', 'tiara'],
    category: 'Bijuterias',
    tags: ['acessório', 'presente', 'festa'],
    description:
      'Um detalhe delicado que muda o visual inteiro.\n\nPara conservar o brilho, guarde em lugar seco e evite contato com perfume.',
  },
  {
    words: ['whey', 'creatina', 'granola', 'barra', 'suplemento', 'pasta de amendoim'],
    category: 'Suplementos',
    tags: ['saudável', 'lanche', 'treino'],
    description:
      'Sabor e praticidade para o lanche ou para depois do treino.\n\nConsulte os ingredientes e a tabela nutricional na embalagem.',
  },
];
