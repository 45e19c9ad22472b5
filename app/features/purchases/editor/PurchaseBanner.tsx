import { formatDateTime, type Purchase, purchaseLineTotalCents, sumOf } from '@torvi/contracts';
import { cx, Notice, type NoticeProps } from '@torvi/ui';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { usePermission } from '#core/session/usePermission.ts';

interface PurchaseBannerProps {
  purchase: Purchase;
  timezone: string;
  isEditable: boolean;
}

/** Explains the status of a purchase, for example when and by whom it was received. Shows nothing for drafts. */
export function PurchaseBanner({ purchase, timezone, isEditable }: PurchaseBannerProps) {
  const banner = bannerOf(purchase, timezone, isEditable);
  const paid = purchase.payables.findLast(({ status }) => status === 'paid');
  const isSettled = purchase.status === 'received' && !purchase.can.edit && paid;
  return (
    banner && (
      <Notice tone={banner.tone} action={isSettled && <WayToCorrect payableId={paid.id} />}>
        {banner.text}
      </Notice>
    )
  );
}

/**
 * Explains how to correct a purchase that is completely paid. Its costs can't be changed before a payment is reopened.
 */
function WayToCorrect({ payableId }: { payableId: string }) {
  const mayReopen = usePermission('finance.manage');
  const payment = 'reabra o pagamento';
  return (
    <p>
      Já foi paga. Para corrigir um valor,{' '}
      {mayReopen ? (
        <TextLink to={withQuery(paths.entries, { lancamento: payableId })}>{payment}</TextLink>
      ) : (
        payment
      )}{' '}
      em Finanças.
    </p>
  );
}

interface Banner {
  tone: NoticeProps['tone'];
  text: string;
}

function bannerOf(purchase: Purchase, timezone: string, isEditable: boolean): Banner | undefined {
  const { status, receivedAt, receivedByName, canceledAt, receivedPercent } = purchase;
  const moment = (at: string | null) => (at ? ` em ${formatDateTime(at, timezone)}` : '');

  if (status === 'received') {
    const by = receivedByName ? ` por ${receivedByName}` : '';
    const advice =
      purchase.receiveProgress === 'complete'
        ? 'Se você corrigir algo, as contas a pagar, o custo médio e o lucro das vendas são atualizados.'
        : adviceOnMissing(purchase);
    const text = `Recebida${moment(receivedAt)}${by}.${isEditable ? ` ${advice}` : ''}`;
    return { tone: 'success', text };
  }
  if (status === 'canceled') {
    return { tone: 'neutral', text: `Cancelada${moment(canceledAt)}. Nada entrou no estoque.` };
  }
  if (purchase.receiveProgress === 'partial') {
    return {
      tone: 'info',
      text: `Recebida em parte (${receivedPercent}%). Receba o restante ou encerre o recebimento.`,
    };
  }
  if (status !== 'ordered') return undefined;
  return {
    tone: 'info',
    text: 'Pedido confirmado. As contas a pagar já estão em Finanças.',
  };
}

/**
 * Returns what to do about pieces that never arrived. They can be removed from the purchase only if the unpaid bills cover
 * their cost.
 */
function adviceOnMissing({ items, payables }: Pick<Purchase, 'items' | 'payables'>): string {
  const missingCents = sumOf(
    items,
    (item) => item.totalCents - purchaseLineTotalCents({ ...item, quantity: item.receivedQty }),
  );
  const unpaid = payables.filter(({ status }) => status === 'pending');
  return missingCents > sumOf(unpaid, ({ amountCents }) => amountCents)
    ? 'O fornecedor devolveu o dinheiro das peças que faltaram? Lance-o como receita fora do resultado.'
    : 'O fornecedor não vai cobrar as peças que faltaram? Tire-as da compra, e as contas a pagar são atualizadas.';
}

interface AttentionProps {
  /** Problems that the server has found in the saved purchase. */
  issues: readonly string[];
  /** Number of lines in the form whose product, variant or unit has to be corrected. */
  faultyLines: number;
}

/** Lists the problems that must be solved before goods can be received. */
export function PurchaseAttention({ issues, faultyLines }: AttentionProps) {
  if (issues.length > 0) {
    return (
      <Notice tone="warning" title="Antes de receber">
        <ul className={cx('text-ink', issues.length > 1 && 'list-disc pl-4')}>
          {issues.slice(0, 6).map((issue) => (
            <li key={issue}>{issue}</li>
          ))}
        </ul>
      </Notice>
    );
  }
  if (faultyLines === 0) return null;
  return (
    <Notice tone="warning" title="Itens para conferir">
      <p className="text-ink">
        {faultyLines === 1
          ? '1 linha precisa de vínculo, variação ou unidade.'
          : `${faultyLines} linhas precisam de vínculo, variação ou unidade.`}
      </p>
    </Notice>
  );
}
