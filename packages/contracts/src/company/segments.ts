/** Kinds of shops to choose from at sign-up, each with the product categories that a new store gets. */
export const businessSegments = [
  {
    value: 'moda',
    label: 'Roupas e moda',
    categories: ['Blusas', 'Calças', 'Conjuntos', 'Vestidos', 'Acessórios'],
  },
  {
    value: 'moda_fitness',
    label: 'Moda fitness',
    categories: ['Tops', 'Leggings', 'Conjuntos', 'Macacões', 'Shorts'],
  },
  {
    value: 'calcados',
    label: 'Calçados',
    categories: ['Tênis', 'Sandálias', 'Botas', 'Chinelos'],
  },
  {
    value: 'beleza',
    label: 'Beleza e cosméticos',
    categories: ['Maquiagem', 'Cabelos', 'Skincare', 'Perfumes'],
  },
  {
    value: 'acessorios',
    label: 'Acessórios e bijuterias',
    categories: ['Brincos', 'Colares', 'Pulseiras', 'Anéis'],
  },
  {
    value: 'alimentos',
    label: 'Alimentos e bebidas',
    categories: ['Bebidas', 'Doces', 'Salgados', 'Mercearia'],
  },
  {
    value: 'eletronicos',
    label: 'Eletrônicos e celulares',
    categories: ['Acessórios', 'Capinhas', 'Carregadores', 'Fones'],
  },
  {
    value: 'casa',
    label: 'Casa e decoração',
    categories: ['Cozinha', 'Banho', 'Decoração', 'Organização'],
  },
  { value: 'pet', label: 'Pet shop', categories: ['Rações', 'Petiscos', 'Brinquedos', 'Higiene'] },
  { value: 'servicos', label: 'Serviços', categories: ['Serviços', 'Pacotes'] },
  { value: 'outro', label: 'Outro', categories: ['Geral'] },
] as const;
