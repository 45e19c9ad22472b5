/** "https://loja.example/flor/" → "loja.example/flor", as people write it. */
export const stripUrlScheme = (url: string) => url.replace(/^https?:\/\//i, '').replace(/\/$/, '');
