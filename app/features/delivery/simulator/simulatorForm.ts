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

/** What the simulator is asked about. */
export interface SimulatorForm {
  zipCode: string;
  number: string;
  /** What is in the parcel: the store's usual one, some products, or a box by its measures. */
  contents: 'default' | 'products' | 'package';
  box: ShippingPackage;
  products: ChosenProduct[];
  /** Null: the prices of the chosen products. */
  goodsCents: number | null;
  /** Empty: the neighbourhood of the postal code. */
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

/** What is sent, apart from the settings on screen. */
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
