import { useDebouncedValue } from '@torvi/ui';
import { useOrderPix } from '../../api/pix.ts';
import { PixQrCode } from './PixQrCode.tsx';

interface OrderPixCodeProps {
  orderId: string;
  /** It may change with every key: the code follows once the typing pauses. */
  amountCents: number;
}

/** The store's own Pix code for an amount of an order. */
export function OrderPixCode({ orderId, amountCents }: OrderPixCodeProps) {
  const asked = useDebouncedValue(amountCents, 400);
  const pix = useOrderPix(orderId, asked, true);
  return (
    <PixQrCode
      payload={pix.data?.payload}
      amountCents={pix.data?.amountCents ?? asked}
      loading={pix.isLoading || asked !== amountCents}
      error={pix.error}
      onRetry={pix.refetch}
    />
  );
}
