import { Card, CardBody, CardHeader, Input, Notice } from '@torvi/ui';
import { Link } from 'react-router';
import { EmailField } from '#core/form/EmailField.tsx';
import { FormField } from '#core/form/FormField.tsx';
import { PhoneField } from '#core/form/PhoneField.tsx';
import { paths } from '#core/navigation/paths.ts';
import type { CustomerCardProps, Twin } from './CustomerForm.tsx';

interface ContactCardProps extends CustomerCardProps {
  twin: Twin | undefined;
  isNew: boolean;
}

export function ContactCard({ form, twin, isNew }: ContactCardProps) {
  const { values, set } = form;
  return (
    <Card>
      <CardHeader title="Contato" />
      <CardBody className="grid grid-cols-1 gap-4">
        <FormField form={form} name="name" label="Nome" required>
          {(control) => (
            <Input
              {...control}
              autoFocus={isNew}
              maxLength={120}
              autoComplete="off"
              autoCapitalize="words"
              placeholder="Nome e sobrenome"
              value={values.name}
              onChange={(event) => set({ name: event.target.value })}
            />
          )}
        </FormField>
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
