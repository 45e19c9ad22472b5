import type { Order } from '@torvi/contracts';
import type { IconComponent } from '#core/money/icons.ts';
import Bag from '~icons/ph/handbag';
import Lightning from '~icons/ph/lightning';
import Moped from '~icons/ph/moped';
import Package from '~icons/ph/package';
import Storefront from '~icons/ph/storefront';
import Truck from '~icons/ph/truck';

interface DeliveryChipInfo {
  label: string;
  /** Longer text for the tooltip. */
  title: string;
  Icon: IconComponent;
}

export function deliveryChipInfo({
  deliveryType,
  shippingMethod,
}: Pick<Order, 'deliveryType' | 'shippingMethod'>): DeliveryChipInfo {
  switch (deliveryType) {
    case 'none':
      return { label: 'Retirado na hora', title: 'Retirado na hora', Icon: Bag };
    case 'pickup':
      return { label: 'Retirada', title: 'Retirada na loja', Icon: Storefront };
    case 'delivery':
      return { label: 'Motoboy', title: 'Entrega própria (motoboy)', Icon: Moped };
    case 'shipping':
      if (shippingMethod === 'pac') return { label: 'PAC', title: 'Correios PAC', Icon: Package };
      if (shippingMethod === 'sedex') {
        return { label: 'SEDEX', title: 'Correios SEDEX', Icon: Lightning };
      }
      return { label: 'Envio', title: 'Envio (Correios ou transportadora)', Icon: Truck };
  }
}
