/** Shortens a URL for display: "https://loja.example/flor/" → "loja.example/flor". */
export const stripUrlScheme = (url: string) => url.replace(/^https?:\/\//i, '').replace(/\/$/, '');
