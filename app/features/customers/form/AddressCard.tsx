import { stateCodes } from '@torvi/contracts';
import { Card, CardBody, CardHeader, CepInput, Input, Select, Spinner } from '@torvi/ui';
import { useRef, useState } from 'react';
import { usePostalCode } from '#core/address/usePostalCode.ts';
import { FormField } from '#core/form/FormField.tsx';
import type { CustomerCardProps } from './CustomerForm.tsx';

/** The CEP brings the rest along. */
export function AddressCard({ form }: CustomerCardProps) {
  const { values, errors, get, set } = form;
  const numberField = useRef<HTMLInputElement>(null);
  const [lookup, setLookup] = useState<'idle' | 'running' | 'missing'>('idle');
  const lastAsked = useRef(values.zipCode);
  const lookUp = usePostalCode<typeof values>(
    (change) => set(change(get().values)),
    true,
    (isFound) => {
      setLookup(isFound ? 'idle' : 'missing');
      // Once its own field has taken in the answer.
      if (isFound) setTimeout(() => numberField.current?.focus(), 50);
    },
  );

  function changeCep(zipCode: string) {
    set({ zipCode });
    const isNew = zipCode.length === 8 && zipCode !== lastAsked.current;
    if (isNew) lastAsked.current = zipCode;
    if (isNew || lookup === 'running') lookUp({ ...get().values, zipCode: isNew ? zipCode : '' });
    if (isNew) setLookup('running');
    else if (lookup === 'running') setLookup('idle');
  }

  const text = (name: 'street' | 'number' | 'complement' | 'district' | 'city') => ({
    autoComplete: 'off',
    value: values[name],
    onChange: (event: { target: { value: string } }) => set({ [name]: event.target.value }),
  });
  const isMissing = lookup === 'missing' && !errors['zipCode'];

  return (
    <Card>
      <CardHeader
        title="Endereço"
        subtitle="Para entregas. Digite o CEP que o resto a gente preenche."
      />
      <CardBody className="grid grid-cols-6 gap-x-3 gap-y-4">
        <FormField
          form={form}
          name="zipCode"
          label="CEP"
          hint={isMissing && 'CEP não encontrado. Preencha o endereço manualmente.'}
          className="col-span-6"
        >
          {(control) => (
            <CepInput
              {...control}
              autoComplete="off"
              placeholder="00000-000"
              value={values.zipCode}
              onChange={changeCep}
              trailing={
                lookup === 'running' && (
                  <span role="status" aria-label="Buscando CEP">
                    <Spinner />
                  </span>
                )
              }
            />
          )}
        </FormField>
        <FormField form={form} name="street" label="Rua" className="col-span-6">
          {(control) => <Input {...control} {...text('street')} maxLength={120} />}
        </FormField>
        <FormField form={form} name="number" label="Número" className="col-span-2">
          {(control) => <Input {...control} {...text('number')} ref={numberField} maxLength={20} />}
        </FormField>
        <FormField form={form} name="complement" label="Complemento" className="col-span-4">
          {(control) => (
            <Input
              {...control}
              {...text('complement')}
              maxLength={60}
              placeholder="Apto, bloco..."
            />
          )}
        </FormField>
        <FormField form={form} name="district" label="Bairro" className="col-span-6">
          {(control) => <Input {...control} {...text('district')} maxLength={80} />}
        </FormField>
        <FormField form={form} name="city" label="Cidade" className="col-span-4">
          {(control) => <Input {...control} {...text('city')} maxLength={80} />}
        </FormField>
        <FormField form={form} name="state" label="UF" className="col-span-2">
          {(control) => (
            <Select
              {...control}
              value={values.state}
              onChange={(event) => set({ state: event.target.value })}
            >
              <option value="">UF</option>
              {stateCodes.map((code) => (
                <option key={code} value={code}>
                  {code}
                </option>
              ))}
            </Select>
          )}
        </FormField>
      </CardBody>
    </Card>
  );
}
