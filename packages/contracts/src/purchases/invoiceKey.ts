export const invoiceKeyLength = 44;

/**
 * Removes spaces and punctuation from the access key of an NF-e, and any text before it. Letters in the key stay,
 * because it contains the seller's CNPJ, which may have letters.
 */
export const normalizeInvoiceKey = (text: string): string =>
  text.toUpperCase().replace(/^\D+|[^0-9A-Z]/g, '');

export const hasInvoiceKeyLength = (key: string) => key.length === invoiceKeyLength;

export const invoiceKeyFault = 'A chave de acesso tem 44 números ou letras';
