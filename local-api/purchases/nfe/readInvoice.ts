import {
  check,
  type DayKey,
  dayKeyField,
  isValidTaxId,
  type Measure,
  maxCodeLength,
  maxItemTextLength,
  maxNameLength,
  maxPurchaseItems,
  maxUploadBytes,
  normalizeCep,
  normalizeTaxId,
  normalizeUf,
  normalizeWhatsapp,
  type PurchaseInstallment,
  roundHalfUp,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { decodedText } from '../../server/decodedText.ts';
import { refuse } from '../../server/refusal.ts';
import { elementAt, readXml, textAt, type XmlElement } from './readXml.ts';
import { piecesIn, unitCodeOf } from './units.ts';

/** Data from a supplier's electronic invoice (NF-e). */
export interface Invoice {
  /** Access key: 44 digits or letters. Null: missing or invalid. */
  key: string | null;
  number: string;
  issueDate: DayKey | null;
  /** Amount that has to be paid. May be less than the invoice's printed total. */
  totalCents: number;
  /** Printed total minus `totalCents`: the value of bonus goods, or a discount that only the bill has. */
  unbilledCents: number;
  freightCents: number;
  /** Discount of the whole invoice, including the discounts of its lines. */
  discountCents: number;
  /** Installments as printed. They may not add up to `totalCents`. */
  installments: PurchaseInstallment[];
  /** True: according to the invoice, there is nothing to pay. */
  isGift: boolean;
  /** Data on a sale for later delivery, which has two invoices. Null: an ordinary sale. */
  laterSale: LaterSale | null;
  seller: InvoiceSeller;
  buyerDocument: string | null;
  isAuthorized: boolean;
  /** True: the invoice is a test without fiscal value, so nobody has to pay it. */
  isTrial: boolean;
  items: InvoiceItem[];
}

/**
 * Role of an invoice in a sale for later delivery. The first invoice is the `bill`. The second one comes with the
 * `goods`. Both list the goods.
 */
export interface LaterSale {
  part: 'bill' | 'goods';
  /** Access keys of the invoices that this one refers to. */
  otherKeys: string[];
}

interface InvoiceSeller {
  name: string;
  legalName: string | null;
  document: string | null;
  phone: string | null;
  zipCode: string | null;
  street: string | null;
  number: string | null;
  district: string | null;
  city: string | null;
  state: string | null;
}

export interface InvoiceItem {
  number: number;
  description: string;
  note: string | null;
  supplierCode: string | null;
  /** Price and taxes that the line adds to the invoice's total, before its discount. 0: free goods. */
  grossCents: number;
  /** Part of `grossCents` that is tax on top of the price: IPI and ICMS-ST. */
  taxCents: number;
  discountCents: number;
  isFree: boolean;
  /** Quantity as sold, such as 2 boxes. `taxed` is the quantity used for taxes, such as 24 pieces. */
  sold: InvoiceMeasure;
  taxed: InvoiceMeasure;
  /** Number of pieces in the packs that were sold. Null: unknown, or not sold in packs. */
  pieces: InvoiceMeasure | null;
}

export interface InvoiceMeasure extends Measure {
  /** Unit as the invoice writes it, such as "UNID." for `un`. */
  unitOriginal: string;
  barcode: string | null;
}

const texts = {
  empty: 'Envie o XML da nota',
  tooLarge: 'O XML passa de 2 MB',
  broken:
    'Não conseguimos ler este XML: ele está incompleto ou danificado. Baixe o arquivo de novo ou peça ao fornecedor.',
  foreign:
    'Este XML não é de uma NF-e. Peça ao fornecedor o arquivo que veio por e-mail com a nota.',
  cancellation: 'Este arquivo é o cancelamento de uma nota, não a nota. Nada foi importado.',
  event: 'Este arquivo é um aviso sobre uma nota, como uma carta de correção. Envie o XML da nota.',
  freight: 'Este arquivo é de um frete (CT-e). Envie o XML da nota das mercadorias.',
  tooManyItems: `A nota tem mais de ${maxPurchaseItems} itens, o máximo de uma compra.`,
  tooMuch: 'A nota tem valores ou quantidades maiores do que uma compra aceita.',
};

/** Messages for invoices that aren't purchases, by the invoice's code for its purpose. */
const otherPurposes: Readonly<Record<string, string>> = {
  2: 'Esta nota só complementa o valor de outra. Lance a diferença em outras despesas da compra.',
  3: 'Esta é uma nota de ajuste: não traz mercadoria.',
  4: 'Esta é uma nota de devolução, não de compra.',
};

/** Reads the XML file of an NF-e. Refuses other files with a message that tells the user what to do. */
export function readInvoice(file: Uint8Array): Invoice {
  const xml = decodedText(file).trim();
  if (xml === '') throw refuse.fields({ file: texts.empty });
  if (xml.length > maxUploadBytes) throw refuse.fields({ file: texts.tooLarge });

  const document = documentOf(xml);
  const invoice = elementAt(invoiceIn(document), 'infNFe');
  const seller = elementAt(invoice, 'emit');
  const totals = elementAt(invoice, 'total/ICMSTot');
  const lines = childrenOf(invoice, 'det');
  if (!invoice || !seller || !totals || lines.length === 0)
    throw refuse.unprocessable(texts.broken);
  if (lines.length > maxPurchaseItems) throw refuse.unprocessable(texts.tooManyItems);
  const otherPurpose = otherPurposes[textAt(invoice, 'ide/finNFe') ?? ''];
  if (otherPurpose) throw refuse.unprocessable(otherPurpose);

  const printedCents = centsAt(totals, 'vNF');
  const installments = installmentsOf(invoice);
  const laterSale = laterSaleOf(invoice, lines);
  const totalCents = billedCentsOf(invoice, installments) ?? printedCents;
  const issued = textAt(invoice, 'ide/dhEmi') ?? textAt(invoice, 'ide/dEmi');
  return {
    key: /^NFe([\dA-Z]{44})$/.exec(invoice.attributes['Id'] ?? '')?.[1] ?? null,
    number: textAt(invoice, 'ide/nNF')?.slice(0, 20) ?? '',
    issueDate: dayOf(issued),
    totalCents,
    unbilledCents: printedCents - totalCents,
    freightCents: centsAt(totals, 'vFrete'),
    discountCents: centsAt(totals, 'vDesc'),
    installments,
    isGift: totalCents > 0 && !laterSale && isGift(invoice),
    laterSale,
    seller: sellerOf(seller),
    buyerDocument: taxIdOf(elementAt(invoice, 'dest')),
    isAuthorized: authorized.includes(textAt(document, 'protNFe/infProt/cStat') ?? ''),
    isTrial: textAt(invoice, 'ide/tpAmb') === '2',
    items: lines.map(itemOf),
  };
}

/** Status codes of an authorized invoice. 150: authorized after the time limit. */
const authorized = ['100', '150'];

function documentOf(xml: string): XmlElement {
  try {
    return readXml(xml);
  } catch {
    throw refuse.unprocessable(texts.broken);
  }
}

/** Returns the invoice, with or without the authorization around it. Refuses other kinds of documents. */
function invoiceIn(document: XmlElement): XmlElement | undefined {
  const { name } = document;
  if (name === 'nfeProc') return elementAt(document, 'NFe');
  if (name === 'NFe') return document;
  if (/evento/i.test(name)) {
    const event = elementAt(document, 'evento') ?? document;
    const isCancellation = textAt(event, 'infEvento/tpEvento')?.match(/^11011[12]/);
    throw refuse.unprocessable(isCancellation ? texts.cancellation : texts.event);
  }
  throw refuse.unprocessable(/^cte/i.test(name) ? texts.freight : texts.foreign);
}

function sellerOf(seller: XmlElement): InvoiceSeller {
  const legalName = textAt(seller, 'xNome')?.slice(0, 160) ?? null;
  const address = elementAt(seller, 'enderEmit');
  const line = (name: string, max: number) => textAt(address, name)?.slice(0, max) ?? null;
  return {
    name: (textAt(seller, 'xFant') ?? legalName ?? 'Fornecedor').slice(0, maxNameLength),
    legalName,
    document: taxIdOf(seller),
    phone: normalizeWhatsapp(line('fone', 30)),
    zipCode: normalizeCep(line('CEP', 30)),
    street: line('xLgr', 160),
    number: line('nro', 20),
    district: line('xBairro', 80),
    city: line('xMun', 80),
    state: normalizeUf(line('UF', 30)),
  };
}

function taxIdOf(person: XmlElement | undefined): string | null {
  const id = textAt(person, 'CNPJ') ?? textAt(person, 'CPF');
  return isValidTaxId(id) ? normalizeTaxId(id) : null;
}

function itemOf(line: XmlElement, index: number): InvoiceItem {
  const goods = elementAt(line, 'prod');
  const description = textAt(goods, 'xProd')?.slice(0, maxItemTextLength);
  if (!goods || !description) throw refuse.unprocessable(texts.broken);

  const isOutsideTotal = textAt(goods, 'indTot') === '0';
  const priceCents = isOutsideTotal ? 0 : centsAt(goods, 'vProd');
  const taxCents = taxCentsOf(line);
  const grossCents = priceCents + taxCents;
  const sold = measureOf(goods, 'Com', 'cEAN');
  const taxed = measureOf(goods, 'Trib', 'cEANTrib');
  return {
    number: Number(line.attributes['nItem']) || index + 1,
    description,
    note: noteIn(line),
    supplierCode: textAt(goods, 'cProd')?.slice(0, maxCodeLength) ?? null,
    grossCents,
    taxCents,
    discountCents: Math.min(priceCents, centsAt(goods, 'vDesc')),
    isFree: isOutsideTotal && grossCents === 0,
    sold,
    taxed,
    pieces: piecesOf(sold, taxed),
  };
}

/** Returns the taxes that are added to the price: IPI, ICMS-ST and FCP-ST. */
function taxCentsOf(line: XmlElement): number {
  const [stateTax] = elementAt(line, 'imposto/ICMS')?.children ?? [];
  const stateCents = stateTax ? centsAt(stateTax, 'vICMSST') + centsAt(stateTax, 'vFCPST') : 0;
  return centsAt(line, 'imposto/IPI/IPITrib/vIPI') + stateCents;
}

/**
 * Returns the supplier's note on a line, without the estimate of taxes that the law requires there. Null: there is no
 * other text.
 */
function noteIn(line: XmlElement): string | null {
  const taxes =
    /(?:val\w*\.?|trib\w*\.?) (?:total )?aprox[^\d]*[\d.,]+(?: ?\([\d.,]+ ?%\))?(?:[ -]*fonte:? ?\w+)?/gi;
  const note = textAt(line, 'infAdProd')?.slice(0, 2_000).replace(taxes, '').trim();
  return note?.slice(0, 500) || null;
}

function measureOf(goods: XmlElement, kind: 'Com' | 'Trib', barcodeName: string): InvoiceMeasure {
  const unitOriginal = textAt(goods, `u${kind}`)?.slice(0, 20) ?? 'UN';
  const barcode = textAt(goods, barcodeName);
  return {
    // At least 0.001, the smallest quantity that a purchase can have, so that rounding never leaves 0.
    quantity: Math.max(0.001, roundQty(numberAt(goods, `q${kind}`, 1_000_000))),
    unitOriginal,
    unit: unitCodeOf(unitOriginal),
    // "SEM GTIN" and zeros mean that the goods have no barcode.
    barcode: barcode && /^(?=.*[1-9])\d{8,14}$/.test(barcode) ? barcode : null,
  };
}

/**
 * Returns the number of pieces in the packs that were sold, from the quantity used for taxes or from a unit such as
 * "CX12". Null: unknown, or not sold in packs.
 */
function piecesOf(sold: InvoiceMeasure, taxed: InvoiceMeasure): InvoiceMeasure | null {
  const isCounted = ({ unit }: Measure) => unit === 'un' || unit === 'par';
  // A pair may be taxed as two pieces, so up to twice the quantity tells nothing about packs.
  const most = sold.quantity * (sold.unit === 'par' && taxed.unit === 'un' ? 2 : 1);
  const tellsMore = taxed.quantity > most;
  if (isCounted(taxed) && tellsMore && Number.isInteger(taxed.quantity)) return taxed;

  const count = piecesIn(sold.unitOriginal);
  if (!count) return null;
  const quantity = roundQty(sold.quantity * count);
  return { quantity, unitOriginal: 'UN', unit: 'un', barcode: taxed.barcode };
}

function installmentsOf(invoice: XmlElement): PurchaseInstallment[] {
  const parts = childrenOf(elementAt(invoice, 'cobr'), 'dup');
  const plan = parts.flatMap((part) => {
    const dueDate = dayOf(textAt(part, 'dVenc'));
    const amountCents = centsAt(part, 'vDup');
    return dueDate && amountCents > 0 ? [{ dueDate, amountCents, paid: false }] : [];
  });
  return plan.length <= 60 ? plan : [];
}

/**
 * Returns the net amount of the bill, if only that has to be paid: it is less than the invoice's total, and the
 * installments, if any, add up to it. Null: the invoice's total counts, for example because the rest was paid at once.
 */
function billedCentsOf(invoice: XmlElement, plan: readonly PurchaseInstallment[]): number | null {
  const netCents = centsAt(invoice, 'cobr/fat/vLiq');
  const payments = childrenOf(elementAt(invoice, 'pag'), 'detPag');
  const paidCents = sumOf(payments, (payment) => centsAt(payment, 'vPag'));
  const isPaidOtherwise = payments.length > 1 && paidCents > netCents;
  const isWhole = plan.length === 0 || sumOf(plan, ({ amountCents }) => amountCents) === netCents;
  const isLess = netCents > 0 && netCents < centsAt(invoice, 'total/ICMSTot/vNF');
  return isLess && isWhole && !isPaidOtherwise ? netCents : null;
}

/** Recognises a sale for later delivery by the CFOP codes of its lines. Null: an ordinary sale. */
function laterSaleOf(invoice: XmlElement, lines: readonly XmlElement[]): LaterSale | null {
  const isAnyOf = (kinds: RegExp) =>
    lines.some((line) => kinds.test(textAt(line, 'prod/CFOP') ?? ''));
  const part = isAnyOf(/^[56]922$/) ? 'bill' : isAnyOf(/^[56]11[67]$/) ? 'goods' : null;
  const others = childrenOf(elementAt(invoice, 'ide'), 'NFref');
  return part && { part, otherKeys: others.flatMap((other) => textAt(other, 'refNFe') ?? []) };
}

/** Tells whether the invoice states "sem pagamento" (no payment) and has no installments. */
function isGift(invoice: XmlElement): boolean {
  const payments = childrenOf(elementAt(invoice, 'pag'), 'detPag');
  const isUnpaid = payments.every((payment) => textAt(payment, 'tPag') === '90');
  return (
    payments.length > 0 && isUnpaid && childrenOf(elementAt(invoice, 'cobr'), 'dup').length === 0
  );
}

const childrenOf = (element: XmlElement | undefined, wanted: string) =>
  element?.children.filter(({ name }) => name === wanted) ?? [];

/** Returns the date in the time zone of the invoice. Null: missing or invalid. */
function dayOf(moment: string | null): DayKey | null {
  const day = check(dayKeyField, moment?.slice(0, 10));
  return day.ok ? day.value : null;
}

const centsAt = (start: XmlElement, path: string) =>
  roundHalfUp(numberAt(start, path, 10_000_000) * 100);

function numberAt(start: XmlElement, path: string, max: number): number {
  const text = textAt(start, path) ?? '0';
  if (!/^\d+(\.\d+)?$/.test(text)) throw refuse.unprocessable(texts.broken);
  const number = Number(text);
  if (number > max) throw refuse.unprocessable(texts.tooMuch);
  return number;
}
