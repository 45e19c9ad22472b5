import { Card, CardBody, CardHeader, Input, Notice, PhoneInput } from '@torvi/ui';
import { Link } from 'react-router';
import { FormField } from '#core/form/FormField.tsx';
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
        <FormField
          form={form}
          name="phone"
          label="WhatsApp"
          hint="Com DDD. Usado para mandar recibos, extrato e lembretes."
        >
          {(control) => (
            <PhoneInput
              {...control}
              autoComplete="off"
              placeholder="(11) 98888-7777"
              value={values.phone}
              onChange={(phone) => set({ phone })}
            />
          )}
        </FormField>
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
        <FormField form={form} name="email" label="E-mail">
          {(control) => (
            <Input
              {...control}
              type="email"
              autoComplete="off"
              placeholder="ana@exemplo.com.br"
              value={values.email}
              onChange={(event) => set({ email: event.target.value })}
            />
          )}
        </FormField>
      </CardBody>
    </Card>
  );
}
