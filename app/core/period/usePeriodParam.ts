import { isDayKey, isFixedPeriod, type PeriodPreset, type PeriodValue } from '@torvi/contracts';
import { useQueryParams } from '../navigation/useQueryParams.ts';
import { useToday } from '../session/useToday.ts';

/** Keeps the period of a screen in the query parameters `periodo`, `de` and `ate`. */
export function usePeriodParam(defaultPreset: PeriodPreset = '30d') {
  const [params, change] = useQueryParams();
  // Re-renders the page when the day changes, since "Hoje" then means other dates.
  useToday();

  function setPeriod({ preset, from, to }: PeriodValue) {
    const isOwn = preset === 'custom' && from;
    change({ periodo: preset, de: isOwn ? from : null, ate: isOwn ? (to ?? from) : null });
  }

  return [readPeriod(params, defaultPreset), setPeriod] as const;
}

function readPeriod(params: URLSearchParams, defaultPreset: PeriodPreset): PeriodValue {
  const preset = params.get('periodo');
  const from = params.get('de');
  const to = params.get('ate');
  if (preset === 'custom' && isDayKey(from)) {
    return { preset, from, to: isDayKey(to) && to >= from ? to : from };
  }
  return { preset: isFixedPeriod(preset) ? preset : defaultPreset };
}
