import type { DeliverySettings, FieldMessages } from '@torvi/contracts';
import { checkRule } from '../rules/shippingRules.ts';

const isWithin = (value: number, min: number, max: number) => min <= value && value <= max;

/** What keeps the delivery settings from being saved, by the path of its field. */
export function checkDelivery(settings: DeliverySettings): FieldMessages {
  return {
    ...faultsOfOwnDelivery(settings),
    ...faultsOfShipping(settings),
    ...faultsOfRules(settings),
  };
}

function faultsOfOwnDelivery({ localDelivery }: DeliverySettings): FieldMessages {
  const { enabled, feeMode, zones, distance } = localDelivery;
  if (!enabled) return {};
  const byDistance = feeMode === 'distance';
  return found({
    'localDelivery.zones':
      feeMode === 'zones' &&
      zones.length === 0 &&
      'Adicione pelo menos um bairro ou região com a taxa.',
    'localDelivery.distance.maxKm':
      (distance.maxKm < 0.5 && 'O raio precisa ter pelo menos 0,5 km.') ||
      (distance.maxKm > 300 && 'O raio máximo é 300 km.'),
    'localDelivery.distance.includedKm':
      byDistance && distance.includedKm > 100 && 'A taxa base cobre no máximo 100 km.',
    'localDelivery.distance.roadFactor':
      byDistance && !isWithin(distance.roadFactor, 1, 2) && 'Use um fator entre 1 e 2.',
  });
}

function faultsOfShipping({ shipping }: DeliverySettings): FieldMessages {
  const { enabled, feeMode, label, calculated } = shipping;
  if (!enabled) return {};
  if (feeMode !== 'calculated') {
    return found({ 'shipping.label': !label.trim() && 'Dê um nome para a opção de envio.' });
  }
  const { services, adjustPercent, extraDays, defaultPackage } = calculated;
  const { weightGrams, ...sides } = defaultPackage;
  return found({
    'shipping.calculated.services': services.length === 0 && 'Escolha PAC, SEDEX ou os dois.',
    'shipping.calculated.adjustPercent':
      !isWithin(adjustPercent, -90, 200) && 'Use um ajuste entre -90% e 200%.',
    'shipping.calculated.extraDays': !isWithin(extraDays, 0, 30) && 'Use de 0 a 30 dias.',
    'shipping.calculated.defaultPackage.weightGrams':
      !isWithin(weightGrams, 1, 30_000) && 'Peso entre 1 g e 30 kg.',
    'shipping.calculated.defaultPackage.size':
      !Object.values(sides).every((side) => isWithin(side, 1, 100)) &&
      'Cada lado entre 1 e 100 cm.',
  });
}

/** The first fault of each rule. */
const faultsOfRules = ({ rules }: DeliverySettings): FieldMessages =>
  found(
    Object.fromEntries(
      rules.map((rule, index) => [`rules.${index}`, Object.values(checkRule(rule))[0] ?? false]),
    ),
  );

const found = (messages: Record<string, string | false>): FieldMessages =>
  Object.fromEntries(
    Object.entries(messages).filter((entry): entry is [string, string] => Boolean(entry[1])),
  );

/**
 * The settings as they can be sent: numbers out of their range, which only parts that are switched off may hold,
 * are what was saved before.
 */
export function cleanDelivery(draft: DeliverySettings, saved: DeliverySettings): DeliverySettings {
  const { distance } = draft.localDelivery;
  const { calculated } = draft.shipping;
  const { defaultPackage } = calculated;
  const before = {
    distance: saved.localDelivery.distance,
    calculated: saved.shipping.calculated,
  };
  const usual = before.calculated.defaultPackage;
  const services = [calculated.services, before.calculated.services].find(({ length }) => length);
  return {
    ...draft,
    localDelivery: {
      ...draft.localDelivery,
      distance: {
        ...distance,
        maxKm: inRangeOr(distance.maxKm, 0.5, 300, before.distance.maxKm),
        includedKm: inRangeOr(distance.includedKm, 0, 100, before.distance.includedKm),
        roadFactor: inRangeOr(distance.roadFactor, 1, 2, before.distance.roadFactor),
      },
    },
    shipping: {
      ...draft.shipping,
      calculated: {
        ...calculated,
        services: services ?? ['pac', 'sedex'],
        adjustPercent: inRangeOr(
          calculated.adjustPercent,
          -90,
          200,
          before.calculated.adjustPercent,
        ),
        extraDays: inRangeOr(calculated.extraDays, 0, 30, before.calculated.extraDays),
        defaultPackage: {
          weightGrams: inRangeOr(defaultPackage.weightGrams, 1, 30_000, usual.weightGrams),
          lengthCm: inRangeOr(defaultPackage.lengthCm, 1, 100, usual.lengthCm),
          widthCm: inRangeOr(defaultPackage.widthCm, 1, 100, usual.widthCm),
          heightCm: inRangeOr(defaultPackage.heightCm, 1, 100, usual.heightCm),
        },
      },
    },
  };
}

const inRangeOr = (value: number, min: number, max: number, otherwise: number) =>
  isWithin(value, min, max) ? value : otherwise;
