/*
 * Shows the fields of a delivery address and reports each edit to the parent. It keeps no state:
 * the parent owns the address and gets a complete new copy with one field changed. A change of the
 * CEP is reported a second time, so that the parent can look up the rest.
 */
import { addressLengths, joined } from '@torvi/contracts';
import { CepInput, Field, InputField } from '@torvi/ui';
import type { TypedAddress } from './deliveryForm.ts';

interface DeliveryAddressFieldsProps {
  address: TypedAddress;
  onChange: (address: TypedAddress) => void;
  /** Called after `onChange`, to fill in the rest of the address from the CEP. */
  onCepChange: (address: TypedAddress) => void;
}

/**
 * Each name is a key of both the address and `addressLengths`, and `as const` keeps the names as
 * literal types for that. The spans fill rows of six columns: 4 + 2, then 3 + 3.
 */
const textFields = [
  { name: 'street', label: 'Rua', className: 'col-span-4' },
  { name: 'number', label: 'Número', className: 'col-span-2' },
  { name: 'complement', label: 'Complemento', className: 'col-span-3' },
  { name: 'district', label: 'Bairro', className: 'col-span-3' },
] as const;

export function DeliveryAddressFields({
  address,
  onChange,
  onCepChange,
}: DeliveryAddressFieldsProps) {
  function changeCep(zipCode: string) {
    // Both callbacks need this copy, because `address` still holds the old CEP until the parent
    // renders again.
    const changed = { ...address, zipCode };
    onChange(changed);
    onCepChange(changed);
  }

  return (
    <div className="grid grid-cols-6 gap-x-3 gap-y-4">
      <Field
        label="CEP"
        // City and state have no fields of their own, so they are shown here for checking.
        hint={joined('/', [address.city, address.state])}
        className="col-span-6"
      >
        {(control) => (
          <CepInput
            {...control}
            autoComplete="off"
            placeholder="00000-000"
            value={address.zipCode}
            onChange={changeCep}
          />
        )}
      </Field>
      {textFields.map(({ name, label, className }) => (
        <InputField
          key={name}
          label={label}
          className={className}
          autoComplete="off"
          maxLength={addressLengths[name]}
          value={address[name]}
          onChange={(event) => onChange({ ...address, [name]: event.target.value })}
        />
      ))}
    </div>
  );
}
