import { entryOf, type IntelligencePeriod, intelligencePeriods } from '@torvi/contracts';
import { paths, withQuery } from '#core/navigation/paths.ts';

export const intelligenceTabs = [
  { value: 'visao', label: 'Visão geral' },
  { value: 'matriz', label: 'Matriz' },
  { value: 'ranking', label: 'Ranking' },
  { value: 'juntos', label: 'Compram juntos' },
  { value: 'estoque', label: 'Estoque' },
  { value: 'grade', label: 'Grade' },
] as const;

export type IntelligenceTab = (typeof intelligenceTabs)[number]['value'];

/** Default period of each tab, in days. Null: the tab has no period. */
export const usualDays = {
  visao: 30,
  matriz: 30,
  ranking: 30,
  juntos: 90,
  estoque: null,
  grade: 90,
} as const satisfies Record<IntelligenceTab, IntelligencePeriod | null>;

/** Alternative names of the tabs, for links that were shared earlier. */
const aliases: Readonly<Record<string, IntelligenceTab>> = {
  produtos: 'matriz',
  classes: 'matriz',
  combinacoes: 'juntos',
  pares: 'juntos',
  afinidades: 'juntos',
  cobertura: 'estoque',
  reposicao: 'estoque',
  tamanhos: 'grade',
  grades: 'grade',
};

export function parseIntelligenceTab(text: string | null): IntelligenceTab {
  const name = text?.toLowerCase() ?? '';
  const tab = intelligenceTabs.find(({ value }) => value === name);
  return tab?.value ?? entryOf(aliases, name) ?? 'visao';
}

export function parseIntelligenceDays(
  text: string | null,
  otherwise: IntelligencePeriod,
): IntelligencePeriod {
  return intelligencePeriods.find((days) => days === Number(text)) ?? otherwise;
}

/** Returns the URL of a tab, with query parameters that determine what the tab shows. */
export const intelligenceHref = (tab: IntelligenceTab, query: object = {}) =>
  withQuery(paths.intelligence, { aba: tab === 'visao' ? null : tab, ...query });
