import { addressLengths, stateCodes } from '@torvi/contracts';
import { CepInput, cx, Input, Select, Spinner } from '@torvi/ui';
import { type ReactNode, useRef } from 'react';
import { FormField } from '../form/FormField.tsx';
import { TextField } from '../form/TextField.tsx';
import type { Form } from '../form/useForm.ts';
import type { AddressWithCep } from './useAddressLookup.ts';
import { type CepSearch, type FormWithCep, useCepField } from './useCepField.ts';

interface AddressValues extends AddressWithCep {
  number: string;
}

type FormWith<Values extends object> = Pick<Form<Values>, 'errors' | 'leave' | 'set'> & {
  values: Values;
};

interface AddressFieldsProps {
  form: FormWith<AddressValues> & FormWithCep;
  /** Hint below the CEP field, for each state of the address search. */
  hints: Partial<Record<CepSearch, string>>;
  streetLabel: string;
  /** "Complemento" field, for texts such as "Apto 12". Absent: the form has no such field. */
  complement?: ReactNode;
  /** Whether the address is the user's own, so that the browser may fill it in. */
  isOwn?: boolean | undefined;
}

/** Shows the fields of an address. Entering a CEP fills in street, district, city and state. */
export function AddressFields({ form, hints, streetLabel, complement, isOwn }: AddressFieldsProps) {
  const { values, set } = form;
  const cepField = useRef<HTMLInputElement>(null);
  const numberField = useRef<HTMLInputElement>(null);
  const cep = useCepField(form, () => setTimeout(goOn, 50));

  /**
   * Moves the focus to the house number once the address is found. Does nothing if the user is already in another
   * field.
   */
  function goOn() {
    if (document.activeElement === cepField.current) numberField.current?.focus();
  }

  const filledInAs = (name: string) => (isOwn ? name : 'off');
  const text = (name: 'street' | 'number' | 'district' | 'city') => ({
    autoComplete: 'off',
    value: values[name],
    onChange: (event: { target: { value: string } }) => set({ [name]: event.target.value }),
  });

  return (
    <div className="@container">
      <div className="grid grid-cols-6 gap-x-3 gap-y-4">
        <FormField
          form={form}
          name="zipCode"
          label="CEP"
          hint={hints[cep.search]}
          className="col-span-6"
        >
          {(control) => (
            <CepInput
              {...control}
              ref={cepField}
              autoComplete={filledInAs('postal-code')}
              placeholder="00000-000"
              className="@min-[36rem]:max-w-48"
              value={values.zipCode}
              onChange={cep.change}
              trailing={
                cep.search === 'running' && (
                  <span role="status" aria-label="Buscando CEP">
                    <Spinner />
                  </span>
                )
              }
            />
          )}
        </FormField>
        <FormField
          form={form}
          name="street"
          label={streetLabel}
          className="col-span-6 @min-[36rem]:col-span-4"
        >
          {(control) => (
            <Input
              {...control}
              {...text('street')}
              autoComplete={filledInAs('address-line1')}
              maxLength={addressLengths.street}
            />
          )}
        </FormField>
        <FormField form={form} name="number" label="Número" className="col-span-2">
          {(control) => (
            <Input
              {...control}
              {...text('number')}
              ref={numberField}
              maxLength={addressLengths.number}
              placeholder="123"
            />
          )}
        </FormField>
        {complement}
        <FormField
          form={form}
          name="district"
          label="Bairro"
          className={cx(
            'col-span-6',
            complement ? '@min-[36rem]:col-span-3' : '@min-[36rem]:col-span-2',
          )}
        >
          {(control) => (
            <Input {...control} {...text('district')} maxLength={addressLengths.district} />
          )}
        </FormField>
        <FormField
          form={form}
          name="city"
          label="Cidade"
          className={cx('col-span-4', !complement && '@min-[36rem]:col-span-3')}
        >
          {(control) => (
            <Input
              {...control}
              {...text('city')}
              autoComplete={filledInAs('address-level2')}
              maxLength={addressLengths.city}
            />
          )}
        </FormField>
        <FormField
          form={form}
          name="state"
          label="UF"
          className={cx('col-span-2', !complement && '@min-[36rem]:col-span-1')}
        >
          {(control) => (
            <Select
              {...control}
              placeholder="UF"
              value={values.state}
              onChange={(event) => set({ state: event.target.value })}
            >
              {stateCodes.map((code) => (
                <option key={code}>{code}</option>
              ))}
            </Select>
          )}
        </FormField>
      </div>
    </div>
  );
}

interface ComplementFieldProps {
  form: FormWith<{ complement: string }>;
  example: string;
}

export function ComplementField({ form, example }: ComplementFieldProps) {
  return (
    <TextField
      form={form}
      name="complement"
      label="Complemento"
      maxLength={addressLengths.complement}
      placeholder={example}
      className="col-span-4 @min-[36rem]:col-span-3"
    />
  );
}
