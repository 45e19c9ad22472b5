import {
  formatOrderNumber,
  type StatusTone,
  type StockMovement,
  type StockMovementKind,
} from '@torvi/contracts';
import type { ComponentType, SVGProps } from 'react';
import { paths } from '#core/navigation/paths.ts';
import ArrowCounterClockwise from '~icons/ph/arrow-counter-clockwise';
import ArrowLineDown from '~icons/ph/arrow-line-down';
import ArrowLineUp from '~icons/ph/arrow-line-up';
import ArrowUUpLeft from '~icons/ph/arrow-u-up-left';
import ClipboardText from '~icons/ph/clipboard-text';
import Package from '~icons/ph/package';
import Scales from '~icons/ph/scales';
import PackageMinusIcon from '~icons/ph/stack-minus';
import Storefront from '~icons/ph/storefront';
import Truck from '~icons/ph/truck';

/** Fields of a stock movement that identify its order, purchase or stock count. */
type Origin = Pick<
  StockMovement,
  | 'orderId'
  | 'orderNumber'
  | 'purchaseId'
  | 'purchaseNumber'
  | 'inventoryCountId'
  | 'inventoryCountNumber'
  | 'inventoryCountName'
>;

interface MovementKind {
  label: (movement: Origin) => string;
  icon: ComponentType<SVGProps<SVGSVGElement>>;
  tone: StatusTone;
  /** Returns the path of the order, purchase or stock count that caused the movement. Null: unknown. */
  link?: (movement: Origin) => string | null;
}

const linkToOrder = ({ orderId }: Origin) => orderId && paths.order(orderId);

const withOrder =
  (what: string) =>
  ({ orderNumber }: Origin) =>
    orderNumber === null ? what : `${what} ${formatOrderNumber(orderNumber)}`;

export const stockMovementKinds: Readonly<Record<StockMovementKind, MovementKind>> = {
  initial: { label: () => 'Estoque inicial', icon: Package, tone: 'info' },
  entry: { label: () => 'Entrada manual', icon: ArrowLineDown, tone: 'success' },
  exit: { label: () => 'Saída manual', icon: ArrowLineUp, tone: 'danger' },
  adjustment: { label: () => 'Ajuste de saldo', icon: Scales, tone: 'warning' },
  sale: { label: withOrder('Venda'), icon: Storefront, tone: 'neutral', link: linkToOrder },
  sale_cancel: {
    label: withOrder('Venda cancelada'),
    icon: ArrowUUpLeft,
    tone: 'primary',
    link: linkToOrder,
  },
  return: {
    label: withOrder('Devolução'),
    icon: ArrowCounterClockwise,
    tone: 'primary',
    link: linkToOrder,
  },
  purchase: {
    label: ({ purchaseNumber }) =>
      purchaseNumber === null ? 'Entrada por compra' : `Compra #${purchaseNumber}`,
    icon: Truck,
    tone: 'success',
    link: ({ purchaseId }) => purchaseId && paths.purchase(purchaseId),
  },
  inventory: {
    label: ({ inventoryCountName: name, inventoryCountNumber: number }) => {
      if (name) return `Contagem "${name}"`;
      return number === null ? 'Ajuste do inventário' : `Contagem #${number}`;
    },
    icon: ClipboardText,
    tone: 'warning',
    link: ({ inventoryCountId }) => inventoryCountId && paths.stockCount(inventoryCountId),
  },
  loss: { label: () => 'Perda ou avaria', icon: PackageMinusIcon, tone: 'danger' },
};

export { PackageMinusIcon };
