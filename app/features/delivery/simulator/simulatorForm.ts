import {
  type DeliverySettings,
  formatCep,
  type ShippingPackage,
  type ShippingSimulateRequest,
} from '@torvi/contracts';

export interface ChosenProduct {
  id: string;
  name: string;
  thumbUrl: string | null;
  quantity: number;
}

export interface SimulatorForm {
  zipCode: string;
  number: string;
  /** Contents of the parcel: the store's default package, chosen products, or a package with typed measures. */
  contents: 'default' | 'products' | 'package';
  box: ShippingPackage;
  products: ChosenProduct[];
  /** Value of the goods. Null: the sum of the chosen products' prices. */
  goodsCents: number | null;
  /** Delivery zone. Empty: the server finds it by the customer's postal code. */
  zoneId: string;
}

export const emptySimulation: SimulatorForm = {
  zipCode: '',
  number: '',
  contents: 'default',
  box: { weightGrams: 500, lengthCm: 20, widthCm: 15, heightCm: 5, quantity: 1 },
  products: [],
  goodsCents: 150_00,
  zoneId: '',
};

export type SimulationRequest = Omit<ShippingSimulateRequest, 'delivery'>;

/** Builds the request for a simulation. The edited delivery settings are added when it is sent. */
export function simulationRequest(
  { zipCode, number, contents, box, products, goodsCents, zoneId }: SimulatorForm,
  { localDelivery }: DeliverySettings,
): SimulationRequest {
  const hasZones = localDelivery.enabled && localDelivery.feeMode === 'zones';
  const usesPrices = contents === 'products' && !goodsCents;
  return {
    zipCode: formatCep(zipCode),
    number: number.trim() || null,
    zoneId: (hasZones && zoneId) || null,
    ...(contents === 'products' && {
      items: products.map(({ id, quantity }) => ({ productId: id, quantity })),
    }),
    ...(contents === 'package' && { package: box }),
    ...(!usesPrices && { subtotalCents: goodsCents ?? 0 }),
  };
}
