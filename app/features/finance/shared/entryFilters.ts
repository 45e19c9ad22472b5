import {
  type DayKey,
  type DreGroup,
  dreGroups,
  type EntryDateField,
  type EntryStatusFilter,
  type EntryType,
  isDayKey,
  isMonth,
  type MonthKey,
} from '@torvi/contracts';

/** Tabs above the entry list, by their value in the URL. `status` is sent to the server. */
export const entrySituations = {
  todas: { label: 'Todas', status: undefined },
  abertas: { label: 'Em aberto', status: 'pending' },
  vencidas: { label: 'Vencidas', status: 'overdue' },
  hoje: { label: 'Vencem hoje', status: 'due_today' },
  'a-vencer': { label: 'A vencer', status: 'upcoming' },
  pagas: { label: 'Pagas', status: 'paid' },
  canceladas: { label: 'Canceladas', status: 'canceled' },
} as const satisfies Record<string, { label: string; status: EntryStatusFilter | undefined }>;
export type EntrySituation = keyof typeof entrySituations;

/** Filters of the entry list. Empty: no filter. `none`: entries without an account or a category. */
export interface EntryFilters {
  type: EntryType | 'all';
  situation: EntrySituation;
  accountId: string;
  categoryId: string;
  supplierId: string;
  dreGroup: DreGroup | '';
  dateField: EntryDateField;
  month: MonthKey;
  /** First and last day of a range, both included. Empty: `month` applies. */
  from: DayKey | '';
  to: DayKey | '';
  q: string;
}

/** Tells whether the period is ignored: overdue entries and those due today are shown for all months. */
export const ignoresPeriod = ({ situation }: Pick<EntryFilters, 'situation'>) =>
  situation === 'vencidas' || situation === 'hoje';

const typeWords = { expense: 'despesa', income: 'receita' } as const;
const dateWords = { due: 'vencimento', paid: 'pagamento', competence: 'competencia' } as const;

/** Tabs by the value of the former query parameter `status`, which older links still contain. */
const formerStatuses: Readonly<Record<string, EntrySituation>> = {
  pending: 'abertas',
  overdue: 'vencidas',
  paid: 'pagas',
};

export function parseEntryFilters(params: URLSearchParams, currentMonth: MonthKey): EntryFilters {
  const read = (name: string) => params.get(name) ?? '';
  const situation = read('situacao');
  const from = isDayKey(read('de')) ? read('de') : '';
  const to = isDayKey(read('ate')) && read('ate') >= from ? read('ate') : from;
  return {
    type: keyOf(typeWords, read('tipo')) ?? 'all',
    situation: isSituation(situation) ? situation : (formerStatuses[read('status')] ?? 'todas'),
    accountId: idOrNone(read('conta')),
    categoryId: idOrNone(read('categoria')),
    supplierId: read('fornecedor'),
    dreGroup: dreGroups.find((group) => group === read('linha')) ?? '',
    dateField: keyOf(dateWords, read('data')) ?? 'due',
    month: isMonth(read('mes')) ? read('mes') : currentMonth,
    from,
    to: from && to,
    q: read('q'),
  };
}

/**
 * Returns the query parameters for the filters. Parameters that open an entry or the form are kept, all others removed.
 */
export function writeEntryFilters(
  filters: EntryFilters,
  currentMonth: MonthKey,
  current: URLSearchParams,
): URLSearchParams {
  const { month, q } = filters;
  const once = ['novo', 'lancamento'].map((name) => [name, current.get(name)] as const);
  return paramsOf([
    ...once,
    ...Object.entries(entryParams(filters)),
    ['mes', !filters.from && month !== currentMonth && month],
    ['q', q],
  ]);
}

/** Filters that a link to the entry list can set. */
export type EntryLinkFilters = {
  [Name in Exclude<keyof EntryFilters, 'month' | 'q'>]?: EntryFilters[Name] | undefined;
};

/** Converts filters to query parameters, in the order in which they appear in the URL. */
export function entryParams({
  type = 'all',
  situation = 'todas',
  accountId,
  categoryId,
  supplierId,
  dreGroup,
  dateField = 'due',
  from,
  to,
}: EntryLinkFilters) {
  return {
    tipo: type !== 'all' && typeWords[type],
    situacao: situation !== 'todas' && situation,
    conta: wordOrId(accountId),
    categoria: wordOrId(categoryId),
    fornecedor: supplierId,
    linha: dreGroup,
    data: dateField !== 'due' && dateWords[dateField],
    de: from,
    ate: from && (to || from),
  };
}

export function paramsOf(
  words: Iterable<readonly [string, string | false | null | undefined]>,
): URLSearchParams {
  const params = new URLSearchParams();
  for (const [name, word] of words) if (word) params.set(name, word);
  return params;
}

const isSituation = (text: string): text is EntrySituation => Object.hasOwn(entrySituations, text);
const idOrNone = (text: string) => (['none', 'nenhuma', 'sem'].includes(text) ? 'none' : text);
const wordOrId = (id: string | undefined) => (id === 'none' ? 'nenhuma' : id);

/** Returns the filter value for a word in the URL: "despesa" → `expense`. Older links contain the value itself. */
function keyOf<Key extends string>(words: Record<Key, string>, text: string): Key | undefined {
  const keys = Object.keys(words) as Key[];
  return keys.find((key) => key === text || words[key] === text);
}
