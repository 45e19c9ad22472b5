/*
 * Takes the place of the balance while stock control is off, and offers to turn it on.
 */
import { Button, Card, EmptyState, IlloBoxes } from '@torvi/ui';

interface StockIsOffProps {
  isPending: boolean;
  /** Turns on stock control. Undefined: the user lacks the permission. */
  onSwitchOn: ((isOn: true) => void) | undefined;
}

/**
 * Without `onSwitchOn`, only the text remains. The callback is typed to take just `true`, so a
 * general on/off function fits, but this card can't turn control off.
 */
export function StockIsOff({ isPending, onSwitchOn }: StockIsOffProps) {
  return (
    <Card>
      <EmptyState
        compact
        illustration={<IlloBoxes />}
        title="Saiba sempre quanto você tem"
        description="Com o estoque ligado, cada venda dá baixa sozinha e você vê na hora o que está acabando."
        actions={
          onSwitchOn && (
            <Button variant="soft" loading={isPending} onClick={() => onSwitchOn(true)}>
              Ativar controle de estoque
            </Button>
          )
        }
      />
    </Card>
  );
}
