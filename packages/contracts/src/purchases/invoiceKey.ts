export const invoiceKeyLength = 44;

/**
 * Removes spaces, punctuation and any text before the access key of an NF-e. Letters in the key stay, since the
 * seller's CNPJ in it may have some.
 */
export const normalizeInvoiceKey = (text: string): string =>
  text.toUpperCase().replace(/^\D+|[^0-9A-Z]/g, '');

export const hasInvoiceKeyLength = (key: string) => key.length === invoiceKeyLength;

export const invoiceKeyFault = 'A chave de acesso tem 44 números ou letras';
