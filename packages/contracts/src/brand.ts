export const brandConfig = {
  name: 'Torvi',
  tagline: 'Sua loja inteira num app só.',
  /** Support contacts. Empty: screens don't show that contact. */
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

/** Catalogue slugs that no store may take, because they look like pages of the app itself. */
export const reservedSlugs: readonly string[] = [
  ...['www', 'app', 'api', 'admin', 'painel', 'loja', 'lojas', 'static', 'assets', 'cdn'],
  ...['mail', 'email', 'suporte', 'ajuda', 'help', 'status', 'blog', 'docs', 'dev', 'staging'],
  ...['test', 'teste', 'torvi', 'login', 'entrar', 'cadastro', 'precos', 'planos', 'checkout'],
  ...['pedido', 'pedidos', 'r', 'feeds', 'uploads', 'webhooks', 'health', 'sitemap', 'robots'],
  'favicon',
];
