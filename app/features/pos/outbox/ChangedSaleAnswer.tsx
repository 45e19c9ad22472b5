import { formatMoney } from '@torvi/contracts';
import { Button, toast } from '@torvi/ui';
import { useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { MoneyQuestion } from '../feedback/MoneyQuestion.tsx';
import { type OfflineSale, saveOutbox } from './useOutboxStore.ts';

/** For a waiting sale whose cart was booked with other contents: only the seller knows what it is. */
export function ChangedSaleAnswer({ sale }: { sale: OfflineSale }) {
  const [isOpen, setOpen] = useState(false);

  async function answer(isOther: boolean) {
    setOpen(false);
    const settle = isOther ? asOtherSale : () => [];
    await saveOutbox((sales) =>
      sales.flatMap((each) =>
        each.clientRequestId === sale.clientRequestId ? settle(each) : [each],
      ),
    ).catch((fault) => toast.error(errorMessage(fault)));
  }

  return (
    <>
      <Button variant="outline" size="sm" className="mt-2" onClick={() => setOpen(true)}>
        Responder
      </Button>
      <MoneyQuestion
        open={isOpen}
        onOpenChange={setOpen}
        title={sale.lastError}
        description={`A da fila é de ${formatMoney(sale.totalCents)}. Se é a mesma, ela sai da fila.`}
        no="Não, é a mesma"
        yes="Sim, é outra"
        onAnswer={answer}
      />
    </>
  );
}

/** The server asks no more about a sale that names no cart. */
function asOtherSale({ lastError, isChanged, ...sale }: OfflineSale): OfflineSale[] {
  const { saleId, ...input } = sale.input;
  return [{ ...sale, input }];
}
