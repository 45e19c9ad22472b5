/*
 * Wraps the shared address fields in a card of the customer form, adding this form's labels and
 * hints. The values live in the form object passed in, so the card keeps no state.
 */
import { Card, CardBody, CardHeader } from '@torvi/ui';
import { AddressFields, ComplementField } from '#core/address/AddressFields.tsx';
import type { CustomerCardProps } from './CustomerCardProps.ts';

/**
 * Used both when the CEP isn't found and when the lookup fails, since the user has to type the
 * address in either case.
 */
const missingText = 'CEP não encontrado. Preencha o endereço manualmente.';

export function AddressCard({ form }: CustomerCardProps) {
  return (
    <Card>
      <CardHeader
        title="Endereço"
        subtitle="Para entregas. Digite o CEP que o resto a gente preenche."
      />
      <CardBody>
        <AddressFields
          form={form}
          hints={{ missing: missingText, failed: missingText }}
          streetLabel="Rua"
          complement={<ComplementField form={form} example="Apto, bloco..." />}
        />
      </CardBody>
    </Card>
  );
}
