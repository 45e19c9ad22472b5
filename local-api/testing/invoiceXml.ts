interface InvoiceLine {
  name: string;
  code?: string;
  barcode?: string;
  unit?: string;
  quantity?: string;
  /** Total of the line, as a text with decimals: "100.00". */
  total: string;
  /** Quantity for the taxes, if it is in another unit. */
  taxed?: { unit: string; quantity: string; barcode?: string };
  /** Further XML elements of the goods: { vDesc: '5.00' }. */
  more?: Record<string, string>;
  /** Taxes that are added to the price of the line: { vIPI: '5.00', vICMSST: '7.00' }. */
  taxes?: { vIPI?: string; vICMSST?: string; vFCPST?: string };
  note?: string;
}

interface InvoiceText {
  number?: string;
  seller?: { document: string; name: string };
  /** CNPJ of the store. */
  buyer?: string;
  lines: readonly InvoiceLine[];
  /**
   * XML elements with the invoice's totals, which aren't calculated from the lines: { vProd: '100.00', vNF: '100.00' }.
   */
  totals: Record<string, string>;
  /** XML elements of the invoice's head: { finNFe: '4' }. */
  head?: Record<string, string>;
  installments?: readonly (readonly [dueDate: string, amount: string])[];
  /** XML elements with the total of the instalments: { vOrig: '100.00', vDesc: '5.00', vLiq: '95.00' }. */
  bill?: Record<string, string>;
  /** Code of the payment method. '90': no payment. */
  payment?: string;
  downPayment?: string;
}

export const testSeller = { document: '99887766000105', name: 'Confecções Três Irmãs Ltda' };

/** Builds the XML file of an authorized NF-e. */
export function invoiceXml(invoice: InvoiceText): string {
  const status = '<protNFe><infProt><cStat>100</cStat></infProt></protNFe>';
  return `<?xml version="1.0" encoding="UTF-8"?>
<nfeProc xmlns="http://www.portalfiscal.inf.br/nfe" versao="4.00">${bareInvoiceXml(invoice)}${status}</nfeProc>`;
}

export function bareInvoiceXml({
  number = '1520',
  seller = testSeller,
  buyer = '11222333000181',
  lines,
  totals,
  head = {},
  installments = [],
  bill = {},
  payment = '15',
  downPayment,
}: InvoiceText): string {
  const key = `352612${seller.document}55001${number.padStart(9, '0')}1000000010`;
  const plan = installments.map(
    ([dVenc, vDup], index) => `<dup>${fields({ nDup: `00${index + 1}`, dVenc, vDup })}</dup>`,
  );
  return `<NFe xmlns="http://www.portalfiscal.inf.br/nfe"><infNFe versao="4.00" Id="NFe${key}">
    <ide>${fields({ mod: '55', serie: '1', nNF: number, dhEmi: '2026-12-10T23:40:00-03:00', finNFe: '1', tpAmb: '1', ...head })}</ide>
    <emit>${fields({ CNPJ: seller.document, xNome: seller.name })}
      <enderEmit>${fields({ xLgr: 'Rua das Linhas', nro: '80', xBairro: 'Centro', xMun: 'Brusque', UF: 'SC', CEP: '88350000', fone: '4733001122' })}</enderEmit>
    </emit>
    <dest><CNPJ>${buyer}</CNPJ></dest>
    ${lines.map(lineXml).join('\n')}
    <total><ICMSTot>${fields(totals)}</ICMSTot></total>
    <cobr><fat>${fields(bill)}</fat>${plan.join('')}</cobr>
    <pag>${downPayment ? `<detPag>${fields({ tPag: '17', vPag: downPayment })}</detPag>` : ''}<detPag>${fields({ tPag: payment, vPag: bill['vLiq'] ?? '0.00' })}</detPag></pag>
  </infNFe></NFe>`;
}

function lineXml(line: InvoiceLine, index: number): string {
  const { name, code = `F${index + 1}`, barcode = 'SEM GTIN', unit = 'UN', quantity = '1' } = line;
  const { taxed = { unit, quantity }, total, more = {}, taxes = {}, note = '' } = line;
  const { vIPI = '0.00', ...stateTaxes } = taxes;
  const goods = {
    cProd: code,
    cEAN: barcode,
    xProd: name,
    uCom: unit,
    qCom: quantity,
    vProd: total,
    cEANTrib: taxed.barcode ?? barcode,
    uTrib: taxed.unit,
    qTrib: taxed.quantity,
    indTot: '1',
    ...more,
  };
  return `<det nItem="${index + 1}"><prod>${fields(goods)}</prod>
    <imposto><ICMS><ICMS10>${fields(stateTaxes)}</ICMS10></ICMS><IPI><IPITrib>${fields({ vIPI })}</IPITrib></IPI></imposto>
    ${fields({ infAdProd: note })}</det>`;
}

function fields(values: Record<string, string>): string {
  return Object.entries(values)
    .map(([name, value]) => `<${name}>${value.replaceAll('&', '&amp;')}</${name}>`)
    .join('');
}
