/*
 * Converts the delivery part of a sale into form values and back, and lists the delivery types to
 * choose from. In the form, a missing address part or zone is an empty string, and in the sale it
 * is null. deliveryFormOf and addressOf translate between the two.
 */
import type { DeliveryAddress, DeliverySettings, DeliveryType } from '@torvi/contracts';
import type { OptionCard } from '@torvi/ui';
import type { AddressWithCep } from '#core/address/useAddressLookup.ts';
import { destinationOf, type Sale } from '../cart/sale.ts';

/** Address as typed. City and state have no fields: they come from the CEP or from the previous address. */
export interface TypedAddress extends AddressWithCep {
  number: string;
  complement: string;
}

interface DeliveryForm {
  type: DeliveryType;
  feeCents: number;
  /** Empty: no zone is chosen. */
  zoneId: string;
  address: TypedAddress;
}

type SaleDelivery = Pick<
  Sale,
  'deliveryType' | 'deliveryFeeCents' | 'deliveryAddress' | 'customer'
>;

export function deliveryFormOf(sale: SaleDelivery): DeliveryForm {
  // Without a destination, the zone and each address field start empty, while type and fee still
  // come from the sale.
  const address = destinationOf(sale);
  return {
    type: sale.deliveryType,
    feeCents: sale.deliveryFeeCents,
    zoneId: address?.zoneId ?? '',
    address: {
      zipCode: address?.zipCode ?? '',
      street: address?.street ?? '',
      number: address?.number ?? '',
      complement: address?.complement ?? '',
      district: address?.district ?? '',
      city: address?.city ?? '',
      state: address?.state ?? '',
    },
  };
}

export function addressOf({ address, zoneId }: DeliveryForm): DeliveryAddress {
  // Trims what was typed: " 12 " → "12", and "   " → null.
  const text = (typed: string) => typed.trim() || null;
  return {
    zipCode: text(address.zipCode),
    street: text(address.street),
    number: text(address.number),
    complement: text(address.complement),
    district: text(address.district),
    city: text(address.city),
    state: text(address.state),
    reference: null,
    zoneId: text(zoneId),
  };
}

/**
 * Returns the delivery types that the store offers. "Levou na hora", for customers who take the items with them, is
 * always included.
 */
export function deliveryOptions({
  pickup,
  localDelivery,
  shipping,
}: DeliverySettings): OptionCard<DeliveryType>[] {
  // The filter below keeps this order, so "none" comes first. The offered flag serves that filter
  // and isn't part of the returned type.
  const options: (OptionCard<DeliveryType> & { offered: boolean })[] = [
    { value: 'none', label: 'Levou na hora', offered: true },
    {
      value: 'pickup',
      label: 'Retirada',
      description: 'Cliente busca depois',
      offered: pickup.enabled,
    },
    {
      value: 'delivery',
      label: 'Entrega',
      description: localDelivery.estimate || 'Entrega local',
      offered: localDelivery.enabled,
    },
    {
      value: 'shipping',
      label: 'Envio',
      description: shipping.label,
      offered: shipping.enabled,
    },
  ];
  // With only pickup enabled, this leaves "none" and "pickup".
  return options.filter(({ offered }) => offered);
}
