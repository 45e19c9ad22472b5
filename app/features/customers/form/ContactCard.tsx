/*
 * Renders the name, phone and e-mail fields of the customer form and warns when another customer
 * has the same phone. The card doesn't search for duplicates: CustomerForm finds the other
 * customer, passes it in and also disables saving while there is one. The warning links to that
 * customer's page, so the user can continue there.
 */
import { maxNameLength } from '@torvi/contracts';
import { Card, CardBody, CardHeader, Notice } from '@torvi/ui';
import { Link } from 'react-router';
import { EmailField } from '#core/form/EmailField.tsx';
import { PhoneField } from '#core/form/PhoneField.tsx';
import { TextField } from '#core/form/TextField.tsx';
import { paths } from '#core/navigation/paths.ts';
import type { CustomerCardProps } from './CustomerCardProps.ts';

/** Another customer with the same phone number. */
export interface DuplicateCustomer {
  id: string;
  /**
   * CustomerForm fills in the word "cliente" if the server reports a conflict without a name.
   */
  name: string;
}

interface ContactCardProps extends CustomerCardProps {
  /**
   * Undefined hides the warning.
   */
  twin: DuplicateCustomer | undefined;
  /**
   * Puts the focus on the name field for a new customer only.
   */
  isNew: boolean;
}

export function ContactCard({ form, twin, isNew }: ContactCardProps) {
  return (
    <Card>
      <CardHeader title="Contato" />
      <CardBody className="grid grid-cols-1 gap-4">
        <TextField
          form={form}
          name="name"
          label="Nome"
          required
          autoFocus={isNew}
          maxLength={maxNameLength}
          autoCapitalize="words"
          placeholder="Nome e sobrenome"
        />
        <PhoneField
          form={form}
          name="phone"
          label="WhatsApp"
          hint="Com DDD. Usado para mandar recibos, extrato e lembretes."
        />
        {twin && (
          <Notice tone="warning" role="alert">
            Já existe um cliente com este telefone: <b className="font-semibold">{twin.name}</b>.{' '}
            <Link
              to={paths.customer(twin.id)}
              className="font-semibold underline underline-offset-3"
            >
              Abrir o cadastro existente
            </Link>
          </Notice>
        )}
        <EmailField form={form} name="email" label="E-mail" placeholder="ana@exemplo.com.br" />
      </CardBody>
    </Card>
  );
}
