import { formatMoney } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import UserPlus from '~icons/ph/user-plus';
import type { CartCustomer } from '../cart/sale.ts';

interface StoreCreditNoteProps {
  customer: CartCustomer | null;
  /** Reason why the customer may not buy on fiado. Undefined: she may. */
  refusal: string | undefined;
  onPickCustomer: () => void;
}

export function StoreCreditNote({ customer, refusal, onPickCustomer }: StoreCreditNoteProps) {
  if (!customer) {
    return (
      <Button variant="soft" size="lg" block leftIcon={<UserPlus />} onClick={onPickCustomer}>
        Escolher cliente para o fiado
      </Button>
    );
  }
  if (refusal) {
    return (
      <p role="alert" className="font-medium text-danger">
        {refusal}
      </p>
    );
  }
  const { name, balanceCents } = customer;
  const debt = balanceCents < 0 ? ` (já deve ${formatMoney(-balanceCents)})` : '';
  return (
    <p className="text-ink-2">
      {`O valor fica na conta de ${name}${debt}. Você registra o pagamento depois em Clientes.`}
    </p>
  );
}
