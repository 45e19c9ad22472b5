import { randomUUID } from 'node:crypto';
import {
  type VariationTemplate,
  variationTemplateChangeSchema,
  variationTemplateSchema,
} from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { endpoint } from '../server/endpoint.ts';

interface StoredTemplate extends VariationTemplate {
  companyId: string;
}

export const variationTemplates = new Collection('variation_templates', {
  columns: ({ companyId }: StoredTemplate) => ({ companyId }),
  indexes: [['companyId']],
});

const access = 'products.manage';
const missing = 'Modelo não encontrado.';

export const variationTemplateEndpoints = [
  endpoint('GET /variation-templates', { maxSeen: 1 }, ({ db, storeId }) =>
    variationTemplates.find(db, { companyId: storeId }).map(recordOf),
  ),

  endpoint('POST /variation-templates', { access, body: variationTemplateSchema }, (call) => {
    const { db, storeId: companyId, body } = call;
    return recordOf(variationTemplates.put(db, { ...body, id: randomUUID(), companyId }));
  }),

  endpoint(
    'PATCH /variation-templates/:id',
    { access, body: variationTemplateChangeSchema },
    (call) => {
      const { id } = call.named(variationTemplates, missing);
      return recordOf(variationTemplates.change(call.db, id, call.body));
    },
  ),

  endpoint('DELETE /variation-templates/:id', { access }, (call) =>
    variationTemplates.remove(call.db, call.named(variationTemplates, missing).id),
  ),
];

function recordOf({ companyId, ...template }: StoredTemplate): VariationTemplate {
  return template;
}
