import { normalizeSearch } from '@torvi/contracts';
import { type FaqEntry, type FaqTopic, faq } from './faq.ts';

export type TopicFilter = FaqTopic | 'Todas';

const searchTexts = new Map(
  faq.map((entry) => [entry, normalizeSearch(`${entry.q} ${entry.a} ${entry.topic}`)]),
);

/** Returns the questions that match. A search covers all topics; `topic` counts only without a search. */
export function findFaq(search: string, topic: TopicFilter): readonly FaqEntry[] {
  const wanted = normalizeSearch(search);
  if (wanted !== '') return faq.filter((entry) => searchTexts.get(entry)?.includes(wanted));
  return topic === 'Todas' ? faq : faq.filter((entry) => entry.topic === topic);
}
