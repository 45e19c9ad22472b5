/*
 * Creates or edits a customer, depending on whether one is passed in. The cards edit one shared
 * form object; submitting checks it with checkCustomer, then send passes the data to the save
 * request. Duplicate phones are caught in two ways, by a search while the user edits and by the
 * server's conflict answer on saving, and both end up in twin, which shows a warning and blocks
 * saving. After success the form leaves the page without the question about unsaved work.
 */
import type { Customer } from '@torvi/contracts';
import { Button, Form, toast } from '@torvi/ui';
import { useEffect, useEffectEvent, useId, useState } from 'react';
import { useNavigate } from 'react-router';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { SaveBar } from '#core/form/SaveBar.tsx';
import { usePageForm } from '#core/form/usePageForm.ts';
import { leaveWithoutAsking } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { hasHistoryBack, useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useSaveCustomer } from '../api/customers.ts';
import { AddressCard } from './AddressCard.tsx';
import { ContactCard, type DuplicateCustomer } from './ContactCard.tsx';
import { CreditCard, DocumentCard, MoreCard } from './cards.tsx';
import { type CustomerFormValues, checkCustomer, customerPayload } from './customerForm.ts';
import { useDuplicatePhone } from './useDuplicatePhone.ts';

interface CustomerFormProps {
  /** Absent: the form creates a new customer. */
  customer?: Customer | undefined;
  start: CustomerFormValues;
}

export function CustomerForm({ customer, start }: CustomerFormProps) {
  const navigate = useNavigate();
  const formId = useId();
  const form = usePageForm(() => start, checkCustomer, {
    isStored: customer !== undefined,
    contentOf: customerPayload,
  });
  const save = useSaveCustomer(customer);
  const { name, phone } = form.values;

  // An effect event sees the latest form and start without being a dependency. The effect
  // therefore runs again when the customer object changes, not on each keystroke. A new customer
  // has no stored version to follow.
  const follow = useEffectEvent(() => form.follow(start));
  useEffect(() => {
    if (customer) follow();
  }, [customer]);

  // Customer with the same phone, as reported by the server when saving. Ignored once the user has changed the phone.
  const [conflict, setConflict] = useState<(DuplicateCustomer & { phone: string }) | null>(null);
  const found = useDuplicatePhone(phone, customer);
  // No warning while saving: the search may already find the customer that is just being created.
  const twin: DuplicateCustomer | undefined = save.isPending
    ? undefined
    : (found ?? (conflict?.phone === phone ? conflict : undefined));

  // Where to go when there is no page to return to, for instance after opening the form directly
  // from a link.
  const above = customer ? paths.customer(customer.id) : paths.customers;
  const leave = () => (hasHistoryBack() ? navigate(-1) : navigate(above));

  // The old conflict is cleared first, so that it can't outlive a new attempt. An existing
  // customer sends only form.changes, a new one the whole payload.
  function send(values: CustomerFormValues) {
    setConflict(null);
    save.mutate(customer ? form.changes(customerPayload) : customerPayload(values), {
      onSuccess(saved) {
        toast.success(customer ? 'Cadastro atualizado!' : 'Cliente cadastrado!');
        leaveWithoutAsking(() => {
          // An edit returns to the previous page if there is one. Otherwise the customer's page
          // replaces the form in the history, so Back doesn't reopen a form that was already
          // saved.
          if (customer && hasHistoryBack()) navigate(-1);
          else navigate(paths.customer(saved.id), { replace: true });
        });
      },
      onError(failure) {
        // Only a conflict that names an existing customer is tied to the phone field. Other
        // failures go to form.refuse, and a toast appears only if that returns an empty list, so
        // the user isn't told twice.
        const { existingId, existingName } = detailsOf(failure);
        if (existingId) {
          // Keeps the phone that was sent. If the user changes it, the warning disappears; typing
          // the same number again brings it back.
          setConflict({ id: existingId, name: existingName ?? 'cliente', phone: values.phone });
          form.tellFaults({ phone: 'Telefone já cadastrado' }, failure);
        } else if (form.refuse(failure).length === 0) {
          toast.error(takeErrorMessage(failure, 'Não foi possível salvar. Tente de novo.'));
        }
      },
    });
  }

  // SaveBar sits outside the Form element and refers to it by id. A name made only of spaces
  // counts as empty and disables saving.
  return (
    <PageScaffold
      title={customer ? 'Editar cliente' : 'Novo cliente'}
      back={useBackTarget(above)}
      width="lg"
    >
      <Form
        id={formId}
        onSubmit={form.submit(send)}
        isSending={save.isPending}
        className="items-start lg:grid-cols-2"
      >
        <div className="grid grid-cols-1 gap-4">
          <ContactCard form={form} twin={twin} isNew={!customer} />
          <DocumentCard form={form} />
          <AddressCard form={form} />
        </div>
        <div className="grid grid-cols-1 gap-4">
          <CreditCard form={form} />
          <MoreCard form={form} />
        </div>
      </Form>
      <SaveBar
        form={formId}
        label={customer ? 'Salvar alterações' : 'Salvar cliente'}
        unsavedWork={
          !deepEqual(form.values, form.saved) &&
          (customer
            ? 'As alterações feitas neste cadastro serão perdidas.'
            : 'Este cliente ainda não foi salvo.')
        }
        disabled={name.trim() === '' || twin !== undefined}
        isSaving={save.isPending}
        otherAction={
          <Button variant="outline" size="lg" onClick={leave}>
            Cancelar
          </Button>
        }
      />
    </PageScaffold>
  );
}

interface ConflictDetails {
  existingId?: string;
  existingName?: string;
}

/**
 * Other kinds of failure give an empty object, so callers can read existingId without checking the
 * error first.
 */
const detailsOf = (failure: Error): ConflictDetails =>
  failure instanceof ApiError && failure.code === 'CONFLICT'
    ? (failure.details as ConflictDetails)
    : {};
