/*
 * Leads the user from choosing a source, through ticking contacts, to a summary of the import. The
 * sheet owns the shared state and derives the step from it: no contacts shows Start, contacts show
 * Preview, and isDone shows Outcome. Start reads a file or the address book and passes the result
 * to takeIn, which fills the list and preselects contacts. Preview only reports new selections,
 * and importSelected sends the selected contacts in batches. If a batch fails, the preview stays
 * open with what remains, ready for another attempt.
 */
import { countLabel, formatPhone, joined, normalizeSearch } from '@torvi/contracts';
import {
  Button,
  Checkbox,
  Collapsible,
  EmptyState,
  IlloSuccess,
  Notice,
  SearchInput,
  Sheet,
} from '@torvi/ui';
import { useRef, useState } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import { FileInput } from '#core/form/FileInput.tsx';
import { RowBlocks } from '#core/page/RowBlocks.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { UnreadColumns } from '#core/sheets/UnreadColumns.tsx';
import { useImportContacts } from '../api/customers.ts';
import type { Contact, ContactFile } from './contact.ts';
import { getContactPicker, pickContacts } from './contactPicker.ts';
import { importInBatches } from './importInBatches.ts';
import { readContactsFile, withoutRepeats } from './readContacts.ts';

interface ContactImportSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/**
 * Imports contacts as customers, from a file or the phone's address book. The user first selects the contacts to
 * import.
 */
export function ContactImportSheet({ open, onOpenChange }: ContactImportSheetProps) {
  const [contacts, setContacts] = useState<readonly Contact[]>([]);
  const [unread, setUnread] = useState<readonly string[]>([]);
  const [repeated, setRepeated] = useState(0);
  // Holds the contact objects themselves, so membership goes by identity. A copy of a contact
  // would count as not selected.
  const [selected, setSelected] = useState<ReadonlySet<Contact>>(new Set());
  // Totals over all attempts, not just the latest one.
  const [result, setResult] = useState({ created: 0, skipped: 0 });
  const [isDone, setDone] = useState(false);
  const [isSending, setSending] = useState(false);
  // mutateAsync returns a promise that rejects on failure. importInBatches relies on this to
  // notice a failed batch and stop.
  const { mutateAsync: send } = useImportContacts();

  // Replaces the whole preview state with what was just read. If 10 contacts were read and 8
  // remain without repeats, repeated is 2.
  function takeIn(read: ContactFile) {
    const found = withoutRepeats(read.contacts);
    setContacts(found);
    setUnread(read.unread);
    setRepeated(read.contacts.length - found.length);
    // In an address book, contacts without phone and e-mail are seldom customers, so they aren't preselected.
    const isLikely = ({ phone, email }: Contact) => !read.isAddressBook || phone || email;
    setSelected(new Set(found.filter(isLikely)));
  }

  // Works with the contacts and selection of the render in which it was started. While it runs,
  // the preview is inert and the back button disabled, so the user can't change either of them
  // there, and the lists written at the end still match what was sent.
  async function importSelected() {
    // A second run at the same time would send the same contacts again.
    if (isSending) return;
    setSending(true);
    const wanted = contacts.filter((contact) => selected.has(contact));
    // A failed request doesn't throw here. The contacts not imported come back in left, so the
    // lines below run in both cases and the button stops loading.
    const { created, skipped, left } = await importInBatches(wanted, send);
    setSending(false);
    // Adds to earlier attempts: 4,999 created before a failure and 6,998 on the next try are shown
    // as 11,997.
    setResult({ created: result.created + created, skipped: result.skipped + skipped });
    if (left.length === 0) {
      setDone(true);
      return;
    }
    // After a failure, only contacts that weren't imported yet stay selected.
    const remaining = new Set(left);
    // Contacts that the user hadn't ticked stay in the list as well, and only imported ones
    // disappear. With A, B and C ticked, D not ticked and only A sent, the list becomes B, C, D.
    // This works because left holds the same objects as contacts.
    setContacts(contacts.filter((each) => remaining.has(each) || !selected.has(each)));
    setSelected(remaining);
  }

  // The back button empties contacts, which makes this false and brings Start back.
  const isPreview = contacts.length > 0 && !isDone;
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      modalLocked={isPreview}
      title={isDone ? 'Importação concluída' : 'Importar contatos'}
      footer={
        isDone ? (
          <Button size="lg" block onClick={() => onOpenChange(false)}>
            Ver meus clientes
          </Button>
        ) : (
          isPreview && (
            <>
              <Button
                variant="outline"
                size="lg"
                disabled={isSending}
                onClick={() => setContacts([])}
              >
                Voltar
              </Button>
              <Button
                size="lg"
                loading={isSending}
                disabled={selected.size === 0}
                onClick={importSelected}
              >
                {`Importar ${countLabel(selected.size, 'contato', 'contatos')}`}
              </Button>
            </>
          )
        )
      }
    >
      {isDone ? (
        <Outcome {...result} />
      ) : isPreview ? (
        <div inert={isSending} className="grid grid-cols-1 gap-3">
          <Preview
            contacts={contacts}
            unread={unread}
            repeated={repeated}
            selected={selected}
            onSelect={setSelected}
          />
        </div>
      ) : (
        <Start onContacts={takeIn} />
      )}
    </Sheet>
  );
}

function Start({ onContacts }: { onContacts: (read: ContactFile) => void }) {
  // Lets the upload button open the file dialog of the FileInput rendered further down.
  const file = useRef<HTMLInputElement>(null);
  const [isReading, setReading] = useState(false);
  const [fault, setFault] = useState('');
  // Undefined where the browser lacks the API. The address book button is then left out, and the
  // upload button takes the primary style.
  const picker = getContactPicker();

  async function read(chosen: File) {
    setReading(true);
    setFault('');
    try {
      onContacts(await readContactsFile(chosen));
    } catch (failure) {
      setFault(errorMessage(failure, 'Não foi possível ler o arquivo. Envie um .vcf ou .csv.'));
    }
    // Reached after a failure too, since the catch doesn't rethrow. Otherwise the button would
    // keep loading and the user couldn't try another file.
    setReading(false);
  }

  return (
    <div className="grid grid-cols-1 gap-3">
      <p className="text-ink-2">
        Traga seus clientes de uma vez, sem digitar um por um. Quem já estiver cadastrado (mesmo
        telefone ou e-mail) é ignorado.
      </p>
      {picker && (
        <Button
          size="lg"
          block
          // Closing the address book without a choice is no error.
          onClick={() => pickContacts(picker).then(onContacts, () => {})}
        >
          Escolher da agenda do celular
        </Button>
      )}
      <Button
        size="lg"
        block
        variant={picker ? 'outline' : 'primary'}
        loading={isReading}
        onClick={() => file.current?.click()}
      >
        Enviar arquivo (.vcf ou .csv)
      </Button>
      {fault && (
        <Notice tone="danger" role="alert">
          {fault}
        </Notice>
      )}
      <FileInput
        ref={file}
        aria-label="Arquivo de contatos (.vcf ou .csv)"
        accept=".vcf,.csv,text/vcard,text/x-vcard,text/csv"
        onPick={([chosen]) => void read(chosen)}
      />
      <Collapsible
        title="Como exportar meus contatos?"
        subtitle="Android, iPhone, Google e planilhas"
      >
        <ul className="grid gap-2.5 text-label text-ink-2 [&_b]:font-semibold [&_b]:text-ink">
          <li>
            <b>Android:</b> abra Contatos › menu › Gerenciar contatos › Exportar. Será gerado um
            arquivo .vcf.
          </li>
          <li>
            <b>iPhone:</b> abra Contatos em icloud.com, selecione todos e escolha “Exportar vCard”.
          </li>
          <li>
            <b>Google Contatos ou planilha:</b> exporte em CSV. A planilha precisa das colunas Nome,
            Telefone e (opcional) E-mail.
          </li>
        </ul>
      </Collapsible>
    </div>
  );
}

interface PreviewProps {
  contacts: readonly Contact[];
  /**
   * Data in the file that isn't imported: the titles of unknown columns, and the number of invalid phones ("2
   * telefones").
   */
  unread: readonly string[];
  /** Number of contacts left out because an earlier contact has the same phone or e-mail. */
  repeated: number;
  /**
   * Covers the whole list, including contacts that the filter currently hides.
   */
  selected: ReadonlySet<Contact>;
  /**
   * Receives the complete new selection, not just the contacts that changed.
   */
  onSelect: (selected: ReadonlySet<Contact>) => void;
}

/**
 * The filter narrows what is shown and what the button for all contacts affects, but not what is
 * imported: a ticked contact stays ticked while hidden. The count of selected contacts therefore
 * comes from selected and not from the visible rows.
 */
function Preview({ contacts, unread, repeated, selected, onSelect }: PreviewProps) {
  const [filter, setFilter] = useState('');
  const wanted = normalizeSearch(filter);
  // Searches the phone as stored, not as Reach formats it for display.
  const visible = contacts.filter(({ name, phone, email }) =>
    normalizeSearch(joined(' ', [name, phone, email])).includes(wanted),
  );
  useAnnounceResultCount(wanted, visible.length);
  // every returns true for an empty list. Without the length check, a filter with no matches would
  // make the button offer to untick all.
  const isAllSelected = visible.length > 0 && visible.every((contact) => selected.has(contact));

  // Changes a copy, because the current set belongs to the parent and React only notices a new
  // object. With 20 selected and a filter showing 3 of them, unticking all leaves the other 17
  // selected.
  function set(changed: readonly Contact[], isTicked: boolean) {
    const next = new Set(selected);
    for (const contact of changed) {
      if (isTicked) next.add(contact);
      else next.delete(contact);
    }
    onSelect(next);
  }

  return (
    <div className="grid grid-cols-1 gap-3">
      <div className="flex flex-wrap items-center justify-between gap-x-4">
        <p className="text-label text-ink-2">
          {countLabel(contacts.length, 'contato encontrado', 'contatos encontrados')} ·{' '}
          <b className="font-semibold text-ink">
            {countLabel(selected.size, 'selecionado', 'selecionados')}
          </b>
        </p>
        <Button variant="link" onClick={() => set(visible, !isAllSelected)}>
          {isAllSelected ? 'Desmarcar todos' : 'Marcar todos'}
        </Button>
      </div>
      <UnreadColumns titles={unread} />
      {repeated > 0 && (
        <p className="text-label font-medium text-warning">
          {`${countLabel(repeated, 'contato fica', 'contatos ficam')} de fora: o mesmo telefone ou e-mail já está na lista.`}
        </p>
      )}
      {contacts.length > 8 && (
        <SearchInput placeholder="Filtrar contatos" value={filter} onChange={setFilter} />
      )}
      {visible.length === 0 ? (
        <p className="py-6 text-center text-ink-2">Nenhum contato com esse filtro.</p>
      ) : (
        <div className="max-h-[48dvh] overflow-y-auto rounded-2xl border border-line">
          <RowBlocks rows={[...visible.entries()]} as="ul" rowHeight={60}>
            {([at, contact]) => (
              <li key={at} className="flex min-h-15 items-center border-b border-line px-4 py-2">
                <Checkbox
                  className="w-full wrap-anywhere"
                  checked={selected.has(contact)}
                  onCheckedChange={(isTicked) => set([contact], isTicked)}
                  label={contact.name}
                  description={<Reach {...contact} />}
                />
              </li>
            )}
          </RowBlocks>
        </div>
      )}
    </div>
  );
}

/** Shows phone and e-mail of a contact. If its phone is invalid, says that this phone isn't imported. */
function Reach({ phone, email, unreadPhone }: Contact) {
  // With an unread phone "123" and an e-mail, the row shows "123 não entra · " and then the
  // e-mail. "Sem telefone" appears only if there is no phone, no e-mail and no unread phone.
  const reach = joined(' · ', [phone && formatPhone(phone), email]);
  return (
    <>
      {unreadPhone && (
        <span className="font-medium text-warning">{`${unreadPhone} não entra`}</span>
      )}
      {unreadPhone && reach && ' · '}
      {reach || (!unreadPhone && 'Sem telefone')}
    </>
  );
}

/**
 * Skipped contacts are those counted in the import replies. Contacts that the user left unticked
 * or that were repeated in the source aren't included.
 */
function Outcome({ created, skipped }: { created: number; skipped: number }) {
  return (
    <EmptyState
      compact
      illustration={<IlloSuccess />}
      title={countLabel(created, 'cliente importado', 'clientes importados')}
      description={
        <>
          {skipped > 0 && (
            <span className="block">
              {`${countLabel(skipped, 'contato ignorado', 'contatos ignorados')} (já estavam cadastrados).`}
            </span>
          )}
          Agora é só escolher a cliente na hora da venda. O fiado fica anotado aqui, sem caderninho.
        </>
      }
    />
  );
}
