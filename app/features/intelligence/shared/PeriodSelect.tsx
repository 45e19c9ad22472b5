import { type IntelligencePeriod, intelligencePeriods } from '@torvi/contracts';
import { SegmentedControl } from '@torvi/ui';

interface PeriodSelectProps {
  value: IntelligencePeriod;
  onChange: (days: IntelligencePeriod) => void;
}

export function PeriodSelect({ value, onChange }: PeriodSelectProps) {
  return (
    <SegmentedControl
      aria-label="Período analisado"
      size="sm"
      options={intelligencePeriods.map((days) => ({ value: String(days), label: `${days} dias` }))}
      value={String(value)}
      onChange={(days) => onChange(Number(days) as IntelligencePeriod)}
    />
  );
}
