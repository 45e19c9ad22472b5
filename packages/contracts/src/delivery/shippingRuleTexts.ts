import type { ShippingRule } from '../company/deliverySettings.ts';
import { formatMoneyShort } from '../format/money.ts';
import { brazilianStates, isStateCode } from '../format/states.ts';
import { joinList } from '../format/text.ts';
import { formatKm } from './distance.ts';

const maxBadgeLength = 80;

/** Returns the text that customers see about a rule: "Frete grátis para São Paulo e Rio de Janeiro". */
export function shippingRuleBadge(rule: ShippingRule): string {
  const badge = rule.badge.trim() || buildBadge(rule);
  return badge.length > maxBadgeLength ? `${badge.slice(0, maxBadgeLength - 1).trimEnd()}…` : badge;
}

function buildBadge(rule: ShippingRule): string {
  const isLocal = rule.appliesTo === 'local';
  const noun = isLocal ? 'Entrega' : 'Frete';
  const target = isLocal ? 'na entrega' : 'no frete';
  const minimum = rule.minOrderCents ? `acima de ${formatMoneyShort(rule.minOrderCents)}` : '';
  const scope = shippingRuleScopeText(rule, rule.effect === 'fixed_price');

  const parts = {
    free: [`${noun} grátis`, scope],
    percent: [`${Math.min(rule.value, 100)}% de desconto ${target}`, scope],
    fixed: [`${formatMoneyShort(rule.value)} de desconto ${target}`, scope],
    fixed_price: [noun, scope, `por ${formatMoneyShort(rule.value)}`],
  }[rule.effect];
  return [...parts, minimum].filter((part) => part !== '').join(' ');
}

/** Describes where a rule applies: "para SP, RJ e MG", "até 5 km da loja". `short` leaves out " da loja". */
function shippingRuleScopeText(rule: ShippingRule, short: boolean): string {
  switch (rule.scope) {
    case 'states':
      return statesText(rule.states);
    case 'cities':
      return citiesText(rule.cities.map(({ city }) => city.trim()));
    case 'cep_ranges':
      return 'em regiões selecionadas';
    case 'radius':
      if (rule.radiusKm === null) return '';
      return `até ${formatKm(rule.radiusKm)}${short ? '' : ' da loja'}`;
    default:
      return '';
  }
}

function statesText(codes: readonly string[]): string {
  if (codes.length === 0) return '';
  if (codes.length > 3) return `para ${codes.slice(0, 3).join(', ')} e outros estados`;
  if (codes.length === 3) return `para ${joinList(codes)}`;
  const names = codes.map((code) => (isStateCode(code) ? brazilianStates[code].name : code));
  return `para ${joinList(names)}`;
}

function citiesText(names: readonly string[]): string {
  if (names.length === 0) return '';
  if (names.length > 2) return `em ${names[0]} e mais ${names.length - 1} cidades`;
  return `em ${joinList(names)}`;
}
