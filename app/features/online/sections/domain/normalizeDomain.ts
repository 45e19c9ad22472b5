/** "HTTPS://www.LojaFlor.com.br/inicio" → "www.lojaflor.com.br". */
export const normalizeDomain = (text: string) =>
  text
    .trim()
    .toLowerCase()
    .replace(/^https?:\/\//, '')
    .replace(/\/.*$/s, '');
