import type { IntelligencePeriod } from '@torvi/contracts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import {
  type IntelligenceTab,
  parseIntelligenceDays,
  parseIntelligenceTab,
  usualDays,
} from './tabs.ts';

/** What only one tab understands goes when another is opened. */
const tabParams = ['classe', 'filtro', 'produto', 'categoria', 'pacote', 'ordem', 'sem-score'];

/** The open tab and all it shows are in the address, so that a link, a reload or the back button restores them. */
export function useIntelligenceParams() {
  const [params, change] = useQueryParams();
  const tab = parseIntelligenceTab(params.get('aba'));
  const ownDays = usualDays[tab];
  return {
    params,
    /** Changes what the open tab shows. Null takes a name out. */
    update: change,
    tab,
    setTab(next: IntelligenceTab) {
      if (next === tab) return;
      // A chosen period stays between tabs that begin with the same one.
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
