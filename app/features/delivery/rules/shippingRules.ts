/*
 * Checks delivery pricing rules, tidies them and puts them into short Portuguese texts. checkRule
 * collects the faults of an edited rule and leaves the fields of its scope to checkScope, while
 * soundRule drops half-filled CEP ranges and a radius outside the limits. ruleSummary joins texts
 * built from the rule's fields, ruleStatus compares its dates with a given day, and ruleTemplates
 * fills copies of emptyRule with starting values. The functions return new values and leave the
 * rule they get unchanged.
 */
import {
  brazilianStates,
  type Company,
  type DayKey,
  deliveryLimits,
  type FieldMessages,
  formatCep,
  formatDayMonth,
  formatKm,
  formatMoneyShort,
  isStateCode,
  normalizeCep,
  normalizeUf,
  type ShippingRule,
  type StatusTone,
} from '@torvi/contracts';

/**
 * Copies made by spreading share these three arrays, so an edit must replace an array, not push
 * into it.
 */
export const emptyRule: ShippingRule = {
  id: '',
  name: '',
  active: true,
  scope: 'all',
  states: [],
  cities: [],
  cepRanges: [],
  radiusKm: null,
  appliesTo: 'all',
  effect: 'free',
  value: 0,
  minOrderCents: null,
  startsOn: null,
  endsOn: null,
  badge: '',
};

const radiusLimits = deliveryLimits.ruleRadiusKm;

/** What keeps a rule from counting, in the order in which it is told. */
export function checkRule(rule: ShippingRule): FieldMessages {
  const { name, scope, effect, value, startsOn, endsOn } = rule;
  const faults: Record<string, string> = {};
  if (!name.trim()) faults['name'] = 'Dê um nome para a regra.';
  // Just the chosen scope is checked, so fields left over from another scope give no fault.
  Object.assign(faults, checkScope[scope](rule));
  // The value is a percentage here but cents for the money effects, hence the separate limits. For
  // free and fixed_price it isn't checked, so 0 passes.
  if (effect === 'percent' && (value < 1 || value > 100)) {
    faults['value'] = 'Informe um desconto entre 1% e 100%.';
  }
  if (effect === 'fixed' && value < 1) faults['value'] = 'Informe o valor do desconto.';
  // A missing date leaves that end open. Equal dates pass and make a rule of one day.
  if (startsOn && endsOn && startsOn > endsOn) {
    faults['endsOn'] = 'A data final vem antes da inicial.';
  }
  return faults;
}

/**
 * checkRule stands above this constant and still works, because it reads it when called, after the
 * module has loaded.
 */
const checkScope: Record<ShippingRule['scope'], (rule: ShippingRule) => FieldMessages> = {
  all: () => ({}),
  states: ({ states }) => (states.length > 0 ? {} : { states: 'Escolha pelo menos um estado.' }),
  cities: ({ cities }) => (cities.length > 0 ? {} : { cities: 'Adicione pelo menos uma cidade.' }),
  cep_ranges({ cepRanges }) {
    if (cepRanges.length === 0) return { cepRanges: 'Adicione pelo menos uma faixa de CEP.' };
    // A range yields a list with one pair of path and text, or an empty list. flatMap removes that
    // outer list and leaves pairs for Object.fromEntries. A fault in the second range gets the key
    // cepRanges.1.
    const faults = cepRanges.flatMap(({ from, to }, index) => {
      const [first, last] = [normalizeCep(from), normalizeCep(to)];
      const path = `cepRanges.${index}`;
      if (!first || !last) return [[path, 'Informe os dois CEPs com 8 números.']];
      // Equal ends pass, so a range can hold a single CEP.
      return first > last ? [[path, 'O CEP inicial precisa ser menor ou igual ao final.']] : [];
    });
    return Object.fromEntries(faults);
  },
  radius({ radiusKm }) {
    if (radiusKm === null || radiusKm < radiusLimits.min) {
      return { radiusKm: `Informe um raio de pelo menos ${formatKm(radiusLimits.min)}.` };
    }
    return radiusKm > radiusLimits.max
      ? { radiusKm: `O raio máximo é ${formatKm(radiusLimits.max)}.` }
      : {};
  },
};

/** Without what is left behind of another scope and would keep the whole page from being saved. */
export const soundRule = (rule: ShippingRule): ShippingRule => ({
  ...rule,
  cepRanges: rule.cepRanges.filter(({ from, to }) => normalizeCep(from) && normalizeCep(to)),
  radiusKm:
    rule.radiusKm !== null && rule.radiusKm >= radiusLimits.min && rule.radiusKm <= radiusLimits.max
      ? rule.radiusKm
      : null,
});

// Texts -------------------------------------------------------------------------------------------------

/** At most so many, and how many more there are: "AC, AL e mais 3". */
function listed(items: readonly string[], most: number): string {
  // With 7 states and room for 5, this gives the first five codes and "e mais 2".
  if (items.length > most) {
    return `${items.slice(0, most).join(', ')} e mais ${items.length - most}`;
  }
  const last = items.at(-1) ?? '';
  // One item stands alone, two become "AC e AL", and an empty list gives an empty text.
  return items.length > 1 ? `${items.slice(0, -1).join(', ')} e ${last}` : last;
}

/**
 * An unfinished scope gets a text too, so a rule can be summed up before checkRule accepts it.
 */
function scopeText({ scope, states, cities, cepRanges, radiusKm }: ShippingRule): string {
  switch (scope) {
    case 'states': {
      const [only = ''] = states;
      if (states.length === 0) return 'Nenhum estado escolhido';
      if (states.length > 1) return listed(states, 5);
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

/**
 * All four texts are built before the one for the effect is picked. The money texts read the value
 * as cents, so 500 means five reais.
 */
function effectText({ effect, value, appliesTo }: ShippingRule): string {
  const noun = appliesTo === 'local' ? 'entrega' : 'frete';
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

/** "Goiânia/GO · todas as entregas · frete grátis · pedidos a partir de R$ 199" */
export function ruleSummary(rule: ShippingRule): string {
  const { minOrderCents, appliesTo } = rule;
  // Empty parts are filtered out before joining, so a rule without dates leaves no stray
  // separator. A minimum order of null or 0 adds nothing.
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

/** Why a rule changes nothing today. */
export function ruleStatus(
  { active, startsOn, endsOn }: ShippingRule,
  today: DayKey,
): { label: string; tone: StatusTone } | undefined {
  // Pausing outranks the dates: a paused rule that has also ended still reads "Pausada".
  if (!active) return { label: 'Pausada', tone: 'neutral' };
  if (startsOn && startsOn > today) {
    return { label: `Começa em ${formatDayMonth(startsOn)}`, tone: 'info' };
  }
  // The last day still counts: a rule that ends today gives undefined, and "Encerrada" appears
  // from the next day on.
  return endsOn && endsOn < today ? { label: 'Encerrada', tone: 'warning' } : undefined;
}

// Where most shops begin ---------------------------------------------------------------------------------

export function ruleTemplates({ city, state }: Pick<Company, 'city' | 'state'>) {
  const uf = normalizeUf(state);
  // Without a town or a state the first template has no city, which checkRule reports until one is
  // added.
  const town = city?.trim();
  // Fields not given keep the values of emptyRule, so the first template has the effect "free"
  // without naming it.
  const rule = (values: Partial<ShippingRule>): ShippingRule => ({ ...emptyRule, ...values });
  return [
    {
      title: 'Frete grátis na minha cidade',
      description: `Acima de um valor, para clientes ${town && uf ? `de ${town}/${uf}` : 'da sua cidade'}.`,
      rule: rule({
        scope: 'cities',
        cities: town && uf ? [{ city: town, state: uf }] : [],
        minOrderCents: 199_00,
      }),
    },
    {
      title: 'Desconto no frete para o meu estado',
      description: `Ex.: 50% nos Correios para ${uf ? brazilianStates[uf].name : 'o seu estado'}.`,
      rule: rule({
        scope: 'states',
        states: uf ? [uf] : [],
        appliesTo: 'shipping',
        effect: 'percent',
        value: 50,
      }),
    },
    {
      title: 'Entrega perto da loja por preço fixo',
      description: 'Ex.: até 5 km por R$ 5,00 na entrega própria.',
      rule: rule({
        scope: 'radius',
        radiusKm: 5,
        appliesTo: 'local',
        effect: 'fixed_price',
        value: 5_00,
      }),
    },
  ];
}
