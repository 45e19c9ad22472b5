import { Card, CardBody, Chip, Field, vibrate } from '@torvi/ui';
import { DayInput } from '#core/form/DayInput.tsx';
import { dayFromToday, usualTrialDays } from './conditionalDue.ts';

interface ConditionalDueCardProps {
  day: string;
  onChange: (day: string) => void;
}

export function ConditionalDueCard({ day, onChange }: ConditionalDueCardProps) {
  function choose(choice: string) {
    vibrate(6);
    onChange(choice);
  }

  return (
    <Card>
      <CardBody className="grid gap-4">
        <p className="text-ink-2">
          As peças saem do estoque agora. Quando a cliente devolver, você marca o que voltou e o
          restante vira venda.
        </p>
        <Field label="Devolver até">
          {(control) => (
            <DayInput {...control} min={dayFromToday(0)} value={day} onChange={onChange} />
          )}
        </Field>
        <div className="flex flex-wrap gap-2">
          {usualTrialDays.map((days) => {
            const choice = dayFromToday(days);
            return (
              <Chip key={days} selected={day === choice} onClick={() => choose(choice)}>
                {days === 1 ? 'Amanhã' : `Em ${days} dias`}
              </Chip>
            );
          })}
        </div>
      </CardBody>
    </Card>
  );
}
