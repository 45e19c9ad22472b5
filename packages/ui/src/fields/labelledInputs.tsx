import { DecimalInput, type DecimalInputProps } from './DecimalInput.tsx';
import { Field, type FieldProps } from './Field.tsx';
import { Input, type InputProps } from './Input.tsx';
import { MoneyInput, type MoneyInputProps } from './MoneyInput.tsx';
import { PasswordInput, type PasswordInputProps } from './PasswordInput.tsx';
import { Select, type SelectProps } from './Select.tsx';
import { Textarea, type TextareaProps } from './Textarea.tsx';

/**
 * Props of an input and of the `Field` around it. Each component below renders an input with its label, hint and error.
 */
type Labelled<ControlProps> = ControlProps & Omit<FieldProps, 'children'>;

export function InputField(props: Labelled<InputProps>) {
  const { label, hint, error, required, className, ...input } = props;
  return (
    <Field {...{ label, hint, error, required, className }}>
      {(control) => <Input {...control} {...input} />}
    </Field>
  );
}

export function TextareaField(props: Labelled<TextareaProps>) {
  const { label, hint, error, required, className, ...textarea } = props;
  return (
    <Field {...{ label, hint, error, required, className }}>
      {(control) => <Textarea {...control} {...textarea} />}
    </Field>
  );
}

export function PasswordField(props: Labelled<PasswordInputProps>) {
  const { label, hint, error, required, className, ...input } = props;
  return (
    <Field {...{ label, hint, error, required, className }}>
      {(control) => <PasswordInput {...control} {...input} />}
    </Field>
  );
}

export function MoneyField<Cents extends number | null | undefined>(
  props: Labelled<MoneyInputProps<Cents>>,
) {
  const { label, hint, error, required, className, ...input } = props;
  return (
    <Field {...{ label, hint, error, required, className }}>
      {(control) => <MoneyInput {...control} {...input} />}
    </Field>
  );
}

export function DecimalField(props: Labelled<DecimalInputProps>) {
  const { label, hint, error, required, className, ...input } = props;
  return (
    <Field {...{ label, hint, error, required, className }}>
      {(control) => <DecimalInput {...control} {...input} />}
    </Field>
  );
}

export function SelectField(props: Labelled<SelectProps>) {
  const { label, hint, error, required, className, ...select } = props;
  return (
    <Field {...{ label, hint, error, required, className }}>
      {(control) => <Select {...control} {...select} />}
    </Field>
  );
}
