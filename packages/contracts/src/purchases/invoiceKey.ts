export const invoiceKeyLength = 44;

/** The access key of an NF-e without what surrounds it in print. It holds the seller's CNPJ, which may have letters. */
export const normalizeInvoiceKey = (text: string): string =>
  text.toUpperCase().replace(/^\D+|[^0-9A-Z]/g, '');

export const isInvoiceKey = (key: string) => key.length === invoiceKeyLength;

export const invoiceKeyFault = 'A chave de acesso tem 44 números ou letras';
