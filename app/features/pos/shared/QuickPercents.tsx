import { Chip } from '@torvi/ui';

interface QuickPercentsProps {
  percents: readonly number[];
  isChosen: (percent: number) => boolean;
  onChoose: (percent: number) => void;
  'aria-label': string;
}

export const quickPercentsWithin = (limitPercent: number) =>
  [5, 10, 15, 20].filter((percent) => percent <= limitPercent);

export function QuickPercents({
  percents,
  isChosen,
  onChoose,
  'aria-label': label,
}: QuickPercentsProps) {
  return (
    <fieldset aria-label={label} className="flex gap-2">
      {percents.map((percent) => (
        <Chip
          key={percent}
          selected={isChosen(percent)}
          onClick={() => onChoose(percent)}
          className="h-11 flex-1 justify-center px-0"
        >
          {percent}%
        </Chip>
      ))}
    </fieldset>
  );
}
