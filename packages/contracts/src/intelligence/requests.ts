import * as v from 'valibot';
import { choice, queryInteger, withDefault } from '../schema/pieces.ts';
import { pairOrders, rankingOrders } from './listOrders.ts';

/** Periods that an analysis can cover, in days. */
export const intelligencePeriods = [30, 60, 90] as const;
export type IntelligencePeriod = (typeof intelligencePeriods)[number];

const analysedDays = (initial: IntelligencePeriod) =>
  v.optional(
    v.pipe(
      v.union([v.number(), v.string()]),
      v.transform(Number),
      v.picklist(intelligencePeriods, 'Escolha 30, 60 ou 90 dias'),
    ),
    initial,
  );

export const productMatrixQuerySchema = v.object({ days: analysedDays(30) });

export const profitRankingQuerySchema = v.object({
  days: analysedDays(30),
  sort: withDefault(choice(rankingOrders), 'score'),
  limit: queryInteger(1, 500, 200),
});

export const productPairsQuerySchema = v.object({
  days: analysedDays(90),
  sort: withDefault(choice(pairOrders), 'frequentes'),
  limit: queryInteger(1, 30, 30),
});

export const sizeGridQuerySchema = v.pipe(
  v.object({
    productId: v.optional(v.pipe(v.string(), v.uuid('Produto inválido'))),
    categoryId: v.optional(v.pipe(v.string(), v.uuid('Categoria inválida'))),
    days: queryInteger(7, 365, 90),
    packSize: queryInteger(1, 500, 12),
  }),
  v.forward(
    v.check(
      ({ productId, categoryId }) => !(productId && categoryId),
      'Escolha um produto ou uma categoria, não os dois',
    ),
    ['categoryId'],
  ),
);
