import type { Order } from '@torvi/contracts';

export interface OrderSheetProps {
  order: Order;
  open: boolean;
  onOpenChange: (open: boolean) => void;
}
