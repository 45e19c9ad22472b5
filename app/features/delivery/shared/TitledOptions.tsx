import { OptionCards, type OptionCardsProps } from '@torvi/ui';

interface TitledOptionsProps<Value extends string> extends OptionCardsProps<Value> {
  title: string;
}

/** Shows option cards below a heading, which also labels them for screen readers. */
export function TitledOptions<Value extends string>({
  title,
  ...cards
}: TitledOptionsProps<Value>) {
  return (
    <div className="grid gap-1.5">
      <h3 className="font-medium text-label">{title}</h3>
      <OptionCards {...cards} aria-label={title} />
    </div>
  );
}
