import type { IntelligencePeriod } from '@torvi/contracts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import {
  type IntelligenceTab,
  parseIntelligenceDays,
  parseIntelligenceTab,
  usualDays,
} from './tabs.ts';

/** Query parameters that only one of the tabs uses. They are removed when the user opens another tab. */
const tabParams = ['classe', 'filtro', 'produto', 'categoria', 'pacote', 'ordem', 'sem-score'];

/** Keeps the open tab and its settings in the URL, so that a link, a reload or the back button restores them. */
export function useIntelligenceParams() {
  const [params, change] = useQueryParams();
  const tab = parseIntelligenceTab(params.get('aba'));
  const ownDays = usualDays[tab];
  return {
    params,
    /** Changes query parameters of the open tab. Null removes a parameter. */
    update: change,
    tab,
    setTab(next: IntelligenceTab) {
      if (next === tab) return;
      // A chosen period is kept if the next tab has the same default period.
      const keepsDays = ownDays !== null && usualDays[next] === ownDays;
      change({
        ...Object.fromEntries(tabParams.map((name) => [name, null])),
        ...(!keepsDays && { dias: null }),
        aba: next === 'visao' ? null : next,
      });
    },
    days: parseIntelligenceDays(params.get('dias'), ownDays ?? 30),
    setDays: (days: IntelligencePeriod) => change({ dias: days === ownDays ? null : String(days) }),
  };
}
