export const brandConfig = {
  name: 'Torvi',
  tagline: 'Sua loja inteira num app só.',
  /** Screens show a support channel only when its value is set. */
  supportEmail: '',
  supportWhatsapp: '',
  colors: {
    primary: '#6B4EFF',
    primaryHover: '#5B3DF2',
    primaryBright: '#C8F169',
    dark: '#0E0E14',
    background: '#F6F6F8',
    danger: '#D93036',
    gold: '#FFB81C',
  },
} as const;

/** Catalogue addresses that no store may take. */
export const reservedSlugs: readonly string[] = [
  ...['www', 'app', 'api', 'admin', 'painel', 'loja', 'lojas', 'static', 'assets', 'cdn'],
  ...['mail', 'email', 'suporte', 'ajuda', 'help', 'status', 'blog', 'docs', 'dev', 'staging'],
  ...['test', 'teste', 'torvi', 'login', 'entrar', 'cadastro', 'precos', 'planos', 'checkout'],
  ...['pedido', 'pedidos', 'r', 'feeds', 'uploads', 'webhooks', 'health', 'sitemap', 'robots'],
  'favicon',
];
