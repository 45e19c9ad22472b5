import { useDebouncedValue } from '@torvi/ui';
import { useOrderPix } from '../../api/pix.ts';
import { PixQrCode } from './PixQrCode.tsx';

interface OrderPixCodeProps {
  orderId: string;
  /** Amount to pay. While the user is typing it, the code is updated after a short pause. */
  amountCents: number;
}

/** Shows a Pix code for an amount of an order. The money goes directly to the store's Pix key. */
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
