/*
 * Turns a rule into the Portuguese texts that describe it. ruleSummary collects one text each for
 * area, deliveries, effect, minimum order and period, and drops the blank ones. ruleStatus works
 * separately from it and compares the period with a given day, so the caller decides what today
 * is.
 */
import {
  brazilianStates,
  type DayKey,
  formatCep,
  formatDayMonth,
  formatKm,
  formatMoneyShort,
  isStateCode,
  joinList,
  type ShippingRule,
  type StatusTone,
} from '@torvi/contracts';

/** Joins the first items and counts the rest: "AC, AL e mais 3". */
function listed(items: readonly string[], most: number): string {
  if (items.length <= most) return joinList(items);
  // With a limit of 5, six states give the first five and "e mais 1".
  return `${items.slice(0, most).join(', ')} e mais ${items.length - most}`;
}

function scopeText({ scope, states, cities, cepRanges, radiusKm }: ShippingRule): string {
  switch (scope) {
    case 'states': {
      const [only = ''] = states;
      if (states.length === 0) return 'Nenhum estado escolhido';
      if (states.length > 1) return listed(states, 5);
      // A single state is written out, such as "Goiás" for GO. A code that isn't known appears as
      // it is.
      return isStateCode(only) ? brazilianStates[only].name : only;
    }
    case 'cities':
      if (cities.length === 0) return 'Nenhuma cidade escolhida';
      return listed(
        cities.map(({ city, state }) => `${city}/${state}`),
        2,
      );
    case 'cep_ranges': {
      const [only] = cepRanges;
      // Only a lone range is spelled out. None or several give a count, such as "2 faixas de CEP".
      // Checking the element as well lets the compiler treat it as defined below.
      if (cepRanges.length !== 1 || !only) return `${cepRanges.length} faixas de CEP`;
      return `CEP de ${formatCep(only.from)} a ${formatCep(only.to)}`;
    }
    case 'radius':
      return radiusKm === null ? 'Raio não informado' : `Até ${formatKm(radiusKm)} da loja`;
    default:
      return 'Todo o Brasil';
  }
}

const targetTexts = {
  all: 'todas as entregas',
  local: 'só entrega própria',
  shipping: 'só Correios',
};

function effectText({ effect, value, appliesTo }: ShippingRule): string {
  const noun = appliesTo === 'local' ? 'entrega' : 'frete';
  // The unit of the value depends on the effect: 20 is a percentage for percent, while 500 is an
  // amount in cents for fixed and fixed_price, shown as "R$ 5". All four texts are built before
  // one is picked.
  return {
    free: `${noun} grátis`,
    percent: `${value}% de desconto`,
    fixed: `${formatMoneyShort(value)} de desconto`,
    fixed_price: `${noun} por ${formatMoneyShort(value)}`,
  }[effect];
}

function periodText({ startsOn, endsOn }: ShippingRule): string {
  if (startsOn && endsOn) return `de ${formatDayMonth(startsOn)} a ${formatDayMonth(endsOn)}`;
  if (startsOn) return `a partir de ${formatDayMonth(startsOn)}`;
  return endsOn ? `até ${formatDayMonth(endsOn)}` : '';
}

/** Describes a rule in one line: "Goiânia/GO · todas as entregas · frete grátis · pedidos a partir de R$ 199". */
export function ruleSummary(rule: ShippingRule): string {
  const { minOrderCents, appliesTo } = rule;
  return [
    scopeText(rule),
    targetTexts[appliesTo],
    effectText(rule),
    minOrderCents ? `pedidos a partir de ${formatMoneyShort(minOrderCents)}` : '',
    periodText(rule),
  ]
    .filter((part) => part !== '')
    .join(' · ');
}

/** Returns why a rule has no effect today: paused, not started yet or ended. Undefined: the rule is in effect. */
export function ruleStatus(
  { active, startsOn, endsOn }: ShippingRule,
  today: DayKey,
): { label: string; tone: StatusTone } | undefined {
  // Comes before the dates, so a paused rule reads "Pausada" even if its period is over.
  if (!active) return { label: 'Pausada', tone: 'neutral' };
  // Day keys have the form 2026-02-10, so comparing them as text also orders them by date. The
  // strict comparisons here and below keep the first and the last day inside the period.
  if (startsOn && startsOn > today) {
    return { label: `Começa em ${formatDayMonth(startsOn)}`, tone: 'info' };
  }
  return endsOn && endsOn < today ? { label: 'Encerrada', tone: 'warning' } : undefined;
}
