/*
 * Works out, for each settings group, whether it still needs attention and a short Portuguese
 * summary of its values. `settingsGroupStatus` picks a rule by group key and hands it just the
 * part of the session it needs. Groups with a requirement check it first and return early as
 * pending; the others are always ok. Summaries are built from optional pieces that `parts` joins,
 * so a missing piece leaves no stray separator.
 */
import {
  type Company,
  type CompanySettings,
  type DayKey,
  entryOf,
  formatTaxId,
  isShippingRuleActive,
  joined,
  joinList,
  normalizeCep,
  percentText,
  priceRoundingLabels,
  type SessionRecord,
  todayInZone,
  totalChargesPercent,
} from '@torvi/contracts';
import type { SettingsLinkGroup } from './settingsLinks.ts';

/** Part of the session that determines the status of the settings. */
export type StoreSession = Pick<SessionRecord, 'user' | 'catalog'> & { company: Company };

export interface GroupStatus {
  status: 'ok' | 'pending';
  summary: string;
}

/** Returns whether a group of settings still needs attention, and a one-line summary of its current values. */
export function settingsGroupStatus(
  key: SettingsLinkGroup['key'],
  session: StoreSession,
): GroupStatus {
  const { user, company, catalog } = session;
  const { settings } = company;
  // There is no default case. Each group key has its own return, so under strict null checks a new
  // key without a case fails to compile.
  switch (key) {
    case 'loja':
      return storeStatus(company);
    case 'vendas':
      return ok(salesSummary(settings.sales));
    case 'catalogo':
      // A session without a catalog (null) counts as not published.
      return catalog?.isPublished
        ? ok(`No ar em ${catalog.url.replace(/^https?:\/\//, '')}`)
        : pending('Ainda não publicado. Publique para receber pedidos pelo site.');
    // The current day is taken in the time zone of the store, so a rule starts and ends by the
    // store's calendar and not by that of the device.
    case 'frete':
      return deliveryStatus(settings.delivery, todayInZone(company.timezone));
    case 'pagamentos':
      return paymentStatus(settings.payment);
    case 'precos':
      return priceStatus(settings.pricing);
    case 'recibo':
      return ok(receiptSummary(settings.receipt));
    case 'equipe':
      // This reads the signed-in user, not the store, so two members of one store can see
      // different statuses for this group.
      return user.mfaEnabled
        ? ok('Verificação em duas etapas ativa.')
        : pending('Ative a verificação em duas etapas para proteger a loja.');
    case 'integracoes':
      return catalog?.isPublished
        ? ok('Produtos no Instagram, Facebook e Google pelo feed do catálogo.')
        : pending('Publique o catálogo para levar os produtos ao Instagram e ao Google.');
    case 'conta':
      return ok('');
  }
}

function storeStatus(company: Company): GroupStatus {
  const { logoUrl, zipCode, street, city, state, document } = company;
  const missing: string[] = [];
  if (!logoUrl) missing.push('logo');
  // Street and city are checked only once the CEP is usable, so the address is named at most once.
  // Without logo and CEP the text is "Falta logo e CEP do endereço."; with a valid CEP but no
  // street it ends in "endereço completo".
  if (!normalizeCep(zipCode)) missing.push('CEP do endereço');
  else if (!street || !city) missing.push('endereço completo');
  if (missing.length > 0) return pending(`Falta ${joinList(missing)}.`);

  return ok(parts(state ? `${city}/${state}` : city, formatTaxId(document)));
}

function salesSummary(sales: CompanySettings['sales']): string {
  return parts(
    `Desconto máximo de ${sales.maxDiscountPercent}%`,
    sales.commissionEnabled
      ? `comissão de ${percent(sales.defaultCommissionPercent)}`
      : 'sem comissão',
    sales.allowNegativeStock ? 'vende sem estoque' : 'bloqueia sem estoque',
  );
}

const localDeliveryModeLabels = {
  fixed: 'Entrega com taxa fixa',
  zones: 'Entrega por bairro',
  distance: 'Entrega por distância',
  free: 'Entrega grátis',
  to_agree: 'Entrega a combinar',
};

function deliveryStatus(delivery: CompanySettings['delivery'], today: DayKey): GroupStatus {
  const { pickup, localDelivery, shipping, rules } = delivery;
  // Pickup alone is not enough to be ok. It only changes the wording of the pending message.
  if (!localDelivery.enabled && !shipping.enabled) {
    return pending(
      pickup.enabled
        ? 'Só retirada. Ligue a entrega ou os Correios para vender para mais longe.'
        : 'Nenhuma forma de entrega ligada.',
    );
  }

  // Only rules in force today count. Of three rules, one without dates, one started in 2020 and
  // one ended in 2020, two are active.
  const activeRules = rules.filter((rule) => isShippingRuleActive(rule, today)).length;
  return ok(
    parts(
      pickup.enabled && 'Retirada',
      localDelivery.enabled &&
        (entryOf(localDeliveryModeLabels, localDelivery.feeMode) ?? 'Entrega'),
      shipping.enabled && shippingLabel(shipping),
      activeRules > 0 && (activeRules === 1 ? '1 regra ativa' : `${activeRules} regras ativas`),
    ),
  );
}

function shippingLabel({ feeMode, calculated }: CompanySettings['delivery']['shipping']): string {
  if (feeMode === 'fixed') return 'Envio com frete fixo';
  if (feeMode !== 'calculated') return 'Envio a combinar';
  // Service keys are shown in capitals: `['pac']` becomes "Correios (PAC)".
  return `Correios (${calculated.services.map((service) => service.toUpperCase()).join(' e ')})`;
}

function paymentStatus({ methods, pix, online }: CompanySettings['payment']): GroupStatus {
  // Pix that is switched on with a blank key does not count, because customers could not pay to
  // it. Enabled methods alone do not make the group ok either.
  const hasPixKey = pix.enabled && pix.key.trim() !== '';
  if (!hasPixKey && !online.enabled) {
    return pending('Cadastre a chave Pix ou ligue o pagamento online.');
  }
  const active = methods.filter((method) => method.enabled).length;
  return ok(
    parts(
      active === 1 ? '1 forma ativa' : `${active} formas ativas`,
      hasPixKey && 'Pix com QR Code',
      online.enabled && 'pagamento no site ligado',
    ),
  );
}

function priceStatus(pricing: CompanySettings['pricing']): GroupStatus {
  // The sum of all charges decides the status: 8% tax and a 4.99% card fee give "encargos de
  // 12,99%". A sum of zero is treated as not filled in yet.
  const charges = totalChargesPercent(pricing);
  if (charges <= 0) return pending('Informe imposto e taxas para o preço sugerido sair certo.');

  const { targetMarginPercent, marginMode, rounding } = pricing;
  const endings = { x90: 'termina em ,90', x99: 'termina em ,99' };
  // Only the two price endings have their own wording here. Any other rounding falls back to its
  // shared label in lower case, such as "real acima" for `whole_up`.
  return ok(
    parts(
      `Margem de ${percent(targetMarginPercent)} sobre ${marginMode === 'sale' ? 'a venda' : 'o custo'}`,
      `encargos de ${percent(charges)}`,
      entryOf(endings, rounding) ?? priceRoundingLabels[rounding].toLowerCase(),
    ),
  );
}

function receiptSummary(receipt: CompanySettings['receipt']): string {
  const { paperWidth, autoPrint, copies } = receipt;
  return parts(
    `Papel ${paperWidth === 'a4' ? 'A4' : paperWidth.replace('mm', ' mm')}`,
    autoPrint ? 'imprime sozinho' : 'impressão manual',
    `${copies} ${copies === 1 ? 'via' : 'vias'}`,
  );
}

/**
 * These helpers are constants, so they exist only after the module has loaded. The functions above
 * may use them because they run later.
 */
const ok = (summary: string): GroupStatus => ({ status: 'ok', summary });
const pending = (summary: string): GroupStatus => ({ status: 'pending', summary });
const percent = (value: number) => percentText(value, 2);
/**
 * False and null texts are left out, which lets callers write `condition && 'text'`.
 */
const parts = (...texts: (string | false | null)[]) => joined(' · ', texts);
