import { isDayKey, isFixedPeriod, type PeriodPreset, type PeriodValue } from '@torvi/contracts';
import { useSearchParams } from 'react-router';

/** The period of a screen, kept in its address as `periodo`, `de` and `ate`. */
export function usePeriodParam(defaultPreset: PeriodPreset = '30d') {
  const [params, setParams] = useSearchParams();

  function setPeriod({ preset, from, to }: PeriodValue) {
    setParams(
      (current) => {
        const next = new URLSearchParams(current);
        next.set('periodo', preset);
        next.delete('de');
        next.delete('ate');
        if (preset === 'custom' && from) {
          next.set('de', from);
          next.set('ate', to ?? from);
        }
        return next;
      },
      { replace: true },
    );
  }

  return [readPeriod(params, defaultPreset), setPeriod] as const;
}

export function readPeriod(params: URLSearchParams, defaultPreset: PeriodPreset): PeriodValue {
  const preset = params.get('periodo');
  const from = params.get('de');
  const to = params.get('ate');
  if (preset === 'custom' && isDayKey(from)) {
    return { preset, from, to: isDayKey(to) && to >= from ? to : from };
  }
  return { preset: isFixedPeriod(preset) ? preset : defaultPreset };
}
