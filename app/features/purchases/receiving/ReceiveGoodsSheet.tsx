import {
  formatMoney,
  goodsLabel,
  type Measure,
  type Purchase,
  type PurchaseReceiveResult,
} from '@torvi/contracts';
import { Button, FormSheet, SwitchRow, toast } from '@torvi/ui';
import { useState } from 'react';
import { isRefusal } from '#core/api/errors.ts';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { useReceivePurchase } from '../api/receiving.ts';
import { ReceiptRow } from './ReceiptRow.tsx';
import {
  arrivedOf,
  isSingular,
  planReceipt,
  receiptMessage,
  zeroArrivalQuantities,
} from './receipt.ts';
import { useArrived } from './useArrived.ts';

interface ReceiveGoodsSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Purchase as last saved. */
  purchase: Purchase;
  onReceived: (result: PurchaseReceiveResult) => void;
}

/** Books received goods of a purchase. At first, all missing goods are filled in. */
export function ReceiveGoodsSheet({
  open,
  onOpenChange,
  purchase,
  onReceived,
}: ReceiveGoodsSheetProps) {
  const { items } = purchase;
  const { arrived, receivedAtInput, keep, setOne, markSent, forget } = useArrived(purchase);
  const [finish, setFinish] = useState(false);
  const { entering, enteringCents, missing } = planReceipt(purchase, arrived);
  const lacksCost = items.some(
    (item) => item.landedUnitCostCents === 0 && arrivedOf(item, arrived) > item.receivedQty,
  );
  const closes = finish && missing.length > 0;

  const receive = useReceivePurchase(purchase.id);
  function submit() {
    const request = {
      items: items.map((item) => ({ itemId: item.id, receivedQty: arrivedOf(item, arrived) })),
      finish: closes,
      receivedAtInput,
    };
    markSent(true);
    receive.mutate(request, {
      onSuccess: finishWith,
      onError: (failure) => isRefusal(failure) && markSent(false),
    });
  }

  function finishWith(result: PurchaseReceiveResult) {
    forget();
    const { isNews, title, ...more } = receiptMessage(result, entering);
    toast[isNews ? 'success' : 'warning'](title, more);
    onReceived(result);
    onOpenChange(false);
  }

  return (
    <FormSheet
      size="lg"
      modalLocked
      open={open}
      onOpenChange={onOpenChange}
      title="Receber mercadoria"
      description="Confira o que chegou. Cada peça entra no estoque com o custo final (já com frete e despesas)."
      cancelLabel="Voltar"
      submitLabel={submitLabel(entering, closes)}
      canSubmit={entering.length > 0 || closes}
      isSending={receive.isPending}
      onSubmit={submit}
    >
      <section>
        <div className="flex gap-2">
          <Button variant="outline" size="sm" onClick={() => keep({})}>
            Chegou tudo
          </Button>
          <Button variant="outline" size="sm" onClick={() => keep(zeroArrivalQuantities(items))}>
            Zerar
          </Button>
        </div>
        <div className="mt-3">
          <RowBlocks rows={items} as="ul" rowHeight={65}>
            {(item) => (
              <ReceiptRow
                key={item.id}
                item={item}
                arrived={arrivedOf(item, arrived)}
                onChange={setOne}
              />
            )}
          </RowBlocks>
        </div>
      </section>
      {missing.length > 0 && (
        <SwitchRow
          title="Encerrar a compra mesmo faltando peças"
          description={`${isSingular(missing) ? 'Falta' : 'Faltam'} ${goodsLabel(missing)}. Ligue se o fornecedor não vai mandar o resto.`}
          checked={finish}
          onCheckedChange={setFinish}
        />
      )}
      {entering.length > 0 && (
        <p role="status" className="rounded-xl bg-surface-2 px-3.5 py-3 tabular-nums">
          {`${isSingular(entering) ? 'Entra' : 'Entram'} ${goodsLabel(entering)}, `}
          <strong className="font-semibold">{formatMoney(enteringCents)}</strong> a custo.
          {lacksCost &&
            ' O que está a R$ 0,00 entra sem custo. Quando souber o valor, informe-o na compra.'}
        </p>
      )}
    </FormSheet>
  );
}

function submitLabel(entering: readonly Measure[], closes: boolean): string {
  if (entering.length > 0) return `Receber ${goodsLabel(entering)}`;
  return closes ? 'Encerrar recebimento' : 'Nada a receber';
}
