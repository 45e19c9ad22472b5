import { entryOf, type IntelligencePeriod, intelligencePeriods } from '@torvi/contracts';
import { paths, withQuery } from '#core/navigation/paths.ts';

/** `days` is the period that a tab begins with. What lies in stock has none. */
export const intelligenceTabs = [
  { value: 'visao', label: 'Visão geral', days: 30 },
  { value: 'matriz', label: 'Matriz', days: 30 },
  { value: 'ranking', label: 'Ranking', days: 30 },
  { value: 'juntos', label: 'Compram juntos', days: 90 },
  { value: 'estoque', label: 'Estoque', days: null },
  { value: 'grade', label: 'Grade', days: 90 },
] as const;

export type IntelligenceTab = (typeof intelligenceTabs)[number]['value'];

/** Other words for them, in links that were sent around. */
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

/** The address of a tab, with what it should show. */
export const intelligenceHref = (tab: IntelligenceTab, query: object = {}) =>
  withQuery(paths.intelligence, { aba: tab === 'visao' ? null : tab, ...query });
