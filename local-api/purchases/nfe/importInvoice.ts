/*
 * Turns an uploaded invoice into a saved draft purchase and tells the user what to check in it.
 * The parsed upload reaches the import as the body of the call. The supplier is settled first,
 * because the codes learnt from earlier purchases depend on it, and these codes help to recognise
 * goods and pack sizes. The resulting lines feed the saved items, the extra costs and the
 * warnings. The answer is put together after saving, since it needs the ids of the saved items.
 */
import {
  firstQuantityIn,
  formatMoney,
  groupedBy,
  isFractionalUnit,
  joinList,
  type NfeImportResult,
  normalizeTaxId,
} from '@torvi/contracts';
import { log } from '../../audit/logRequest.ts';
import { products, type StoredProduct } from '../../products/products.ts';
import type { Call } from '../../server/call.ts';
import { refuse } from '../../server/refusal.ts';
import type { ApiContext } from '../../server/serverContext.ts';
import { stores } from '../../stores/stores.ts';
import type { StoredSupplier } from '../../suppliers/suppliers.ts';
import { purchaseRecord, purchaseSummary } from '../purchaseRecord.ts';
import { purchases } from '../purchases.ts';
import { newPurchase, savePurchase } from '../savePurchase.ts';
import { doublesOf, otherPartOf } from './findDoubles.ts';
import { findGoods } from './findGoods.ts';
import { findOrRegisterSupplier } from './findOrRegisterSupplier.ts';
import { type AnsweredLine, packSizes } from './packSizes.ts';
import { type DraftLine, extraCostsOf, linesOf } from './purchaseDraft.ts';
import { type Invoice, type LaterSale, readInvoice } from './readInvoice.ts';

interface UploadedInvoice {
  invoice: Invoice;
  /** True: a seller whom the store doesn't know yet is registered as a supplier. */
  createSupplier: boolean;
}

/**
 * A body that can't be parsed counts as an empty form, and a missing or plain-text `file` as zero
 * bytes, so `readInvoice` decides how to respond to both. A missing `createSupplier` means true:
 * only the exact text "false" turns registration off.
 */
export async function readUpload(c: ApiContext): Promise<UploadedInvoice> {
  const form = await c.req.parseBody().catch(() => ({}) as Record<string, undefined>);
  const { file, createSupplier } = form;
  const content = file instanceof File ? await file.arrayBuffer() : new ArrayBuffer(0);
  return {
    invoice: readInvoice(new Uint8Array(content)),
    createSupplier: createSupplier !== 'false',
  };
}

/** Creates a draft purchase with the invoice's total, its supplier, and the products that were recognised. */
export function importInvoice(call: Call<UploadedInvoice>): NfeImportResult {
  const { db, storeId } = call;
  const { invoice } = call.body;
  const { seller } = invoice;
  const ownDocument = normalizeTaxId(stores.get(db, storeId)?.document);
  // A seller without a document skips this check, so a store without one isn't taken for the
  // seller.
  if (seller.document && seller.document === ownDocument) {
    throw refuse.unprocessable('Esta nota foi emitida pela sua loja, não por um fornecedor.');
  }

  // `supplier` may be undefined. The purchase is then saved without one, and the suppliers in
  // `likely` appear in the warnings and in the search for doubles.
  const { supplier, by, likely } = findOrRegisterSupplier(call, invoice, {
    mayRegister: call.body.createSupplier,
  });
  const listed = products.find(db, { companyId: storeId, isListed: true });
  const learnt = learntCodes(call, supplier, listed);
  const lines = linesOf(invoice, findGoods(invoice.items, listed, learnt), packSizes(learnt));
  const { laterSale } = invoice;
  const purchase = savePurchase(
    call,
    { ...newPurchase(call), laterSale },
    {
      supplierId: supplier?.id ?? null,
      invoiceNumber: invoice.number || null,
      invoiceKey: invoice.key,
      issueDate: invoice.issueDate,
      installments: invoice.installments,
      items: lines.map(({ item }) => item),
      ...extraCostsOf(invoice, lines),
    },
  );
  const { totalCents } = purchaseSummary(purchase);
  log(call, 'purchase.imported_nfe', { of: purchase, facts: { totalCents } });
  // If the other invoice of a later sale is found, it is returned among the doubles, and the
  // general text about later sales is left out of the warnings.
  const otherPart = laterSale && otherPartOf(call, purchase, laterSale.part);
  // Lines and saved items are paired by index, so `savePurchase` must keep the order of `items`.
  return {
    purchase: purchaseRecord(call, purchase),
    lines: lines.map(({ line }, index) => ({ ...line, itemId: purchase.items[index]?.id ?? '' })),
    supplier: {
      name: supplier?.name ?? null,
      document: seller.document,
      created: by === 'registration',
      matched: by === 'document' || by === 'name',
      byName: by === 'name',
    },
    supplierSuggestion: supplier ? null : { name: seller.name },
    warnings: [
      ...likely.map(
        ({ name }) =>
          `O fornecedor desta nota parece ser “${name}”, que está sem CNPJ. Se for, escolha-o na compra.`,
      ),
      ...(laterSale && !otherPart ? [laterSaleTexts[laterSale.part]] : []),
      ...warningsOf(invoice, lines, ownDocument),
    ],
    doubles: [
      ...(otherPart ? [otherPart] : []),
      ...doublesOf(
        call,
        purchase,
        [supplier, ...likely].flatMap((each) => each?.id ?? []),
      ),
    ],
  };
}

/**
 * Returns the lines of the supplier's earlier purchases by supplier code, latest first. Drafts are left out, because
 * nobody may have checked their links yet.
 */
function learntCodes(
  { db, storeId }: Call,
  supplier: StoredSupplier | undefined,
  listed: readonly StoredProduct[],
) {
  if (!supplier) return new Map<string, AnsweredLine[]>();
  // `packSizes` takes the first matching line as the latest answer, so this order matters.
  const earlier = purchases.find(
    db,
    { companyId: storeId, supplierId: supplier.id, status: ['ordered', 'received'] },
    { order: '-number', limit: 200 },
  );
  // Holds listed products only, so earlier lines of other products are dropped below.
  const byId = new Map(listed.map((product) => [product.id, product]));
  const lines = earlier.flatMap(({ id: purchaseId, items }) =>
    items.flatMap(({ supplierCode, productId, variantId, ...item }) => {
      const product = byId.get(productId ?? '');
      if (!supplierCode || !product) return [];
      // If the variant no longer exists, the line still teaches the product, but with a null
      // variant.
      const isKept = product.variants.some(({ id }) => id === variantId);
      const goods = { product, variantId: isKept ? variantId : null };
      // The rest of the item carries the unit, quantity and measures from which `packSizes` works
      // out a pack. With `purchaseId`, it can add up lines of the same purchase.
      return [{ ...item, ...goods, purchaseId, supplierCode }];
    }),
  );
  return groupedBy(lines, ({ supplierCode }) => supplierCode);
}

const laterSaleTexts: Record<LaterSale['part'], string> = {
  bill: 'Esta nota cobra uma venda para entrega futura: a mercadoria vem depois, com outra nota. Quando ela chegar, receba por esta compra e não importe a outra nota.',
  goods:
    'Esta nota traz a mercadoria de uma venda para entrega futura, e outra nota cobra a mesma mercadoria. Ela já entrou por outra compra? Então descarte esta importação. Se não, confira os custos e as parcelas desta compra e não importe a outra nota.',
};

/** Returns messages on what the user should check in the draft. */
function warningsOf(invoice: Invoice, lines: readonly DraftLine[], ownDocument: string): string[] {
  const numbersOf = (isMeant: (item: Invoice['items'][number], index: number) => boolean) =>
    invoice.items.filter(isMeant).map(({ number }) => String(number));
  const unitOf = (index: number) => lines[index]?.item.unit ?? '';
  // Compares by index, so `lines` must run parallel to the invoice's items. An invoice line of 2
  // that became 24 pieces is reported. Lines with a fractional unit on either side are left out,
  // because a changed number there needn't come from unpacking.
  const unpacked = numbersOf(
    ({ sold }, index) =>
      lines[index]?.item.quantity !== sold.quantity &&
      !isFractionalUnit(unitOf(index)) &&
      !isFractionalUnit(sold.unit),
  );
  // Covers draft lines in a fractional unit for which the sold quantity gives no amount in that
  // unit. No item is in both lists, because `unpacked` requires a draft unit that isn't
  // fractional.
  const weighed = numbersOf(
    ({ sold }, index) =>
      isFractionalUnit(unitOf(index)) && firstQuantityIn(unitOf(index), [sold]) === null,
  );
  const free = numbersOf(({ isFree }) => isFree);
  const { buyerDocument, isAuthorized, isTrial, isGift, unbilledCents } = invoice;
  const itemsText = (numbers: string[]) =>
    `${numbers.length === 1 ? 'Item' : 'Itens'} ${joinList(numbers)}`;
  // Each entry is a text or false, and the filter at the end keeps the texts in this order.
  // `Boolean` is needed for the documents: an empty one would otherwise yield an empty string,
  // which passes the filter as a blank warning.
  return [
    isTrial && 'Esta nota é um teste, sem valor fiscal.',
    !isAuthorized &&
      'O arquivo não traz a autorização da nota. Confira no portal da NF-e se ela está valendo.',
    Boolean(ownDocument && buyerDocument) &&
      buyerDocument !== ownDocument &&
      'A nota foi emitida para outro CNPJ ou CPF, não para o da sua loja.',
    unpacked.length > 0 &&
      `${itemsText(unpacked)}: a nota traz caixas, que entram como unidades. Confira as quantidades.`,
    weighed.length > 0 &&
      `${itemsText(weighed)}: ${weighed.length === 1 ? 'entra' : 'entram'} na unidade do seu cadastro. Confira as quantidades.`,
    isGift &&
      'Pela nota, não há nada a pagar, como em um brinde. Por isso, o desconto zera a compra. Se o fornecedor cobrar, apague o desconto da nota.',
    unbilledCents > 0 &&
      `A cobrança é ${formatMoney(unbilledCents)} menor que o total da nota. A diferença entrou como desconto.`,
    free.length > 0 && `${itemsText(free)}: sem custo, por não entrar no total da nota.`,
  ].filter((warning) => typeof warning === 'string');
}
