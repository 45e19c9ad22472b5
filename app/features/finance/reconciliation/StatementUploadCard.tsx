/*
 * Takes a bank statement file by click or drop, uploads it and shows the outcome in the same card.
 * Both ways of picking a file lead from `DropZone` to `send`, which checks the size and starts the
 * upload with the account and the sign setting. The response is kept in `result`, and
 * `UploadResult` compares the bank's balance in it with the account's current balance.
 */
import {
  countLabel,
  type FinanceAccount,
  formatDayMonthYear,
  joined,
  maxUploadBytes,
  type StatementUploadResult,
} from '@torvi/contracts';
import { Card, CardBody, Checkbox, cx, Spinner, toast } from '@torvi/ui';
import { useRef, useState } from 'react';
import { useFileDrop } from '#core/browser/useFileDrop.ts';
import { FileInput } from '#core/form/FileInput.tsx';
import { useToday } from '#core/session/useToday.ts';
import FileArrowUp from '~icons/ph/file-arrow-up';
import { useStatementMutations } from '../api/statements.ts';
import { Amount } from '../shared/Amount.tsx';

const accepted = '.ofx,.qfx,.csv,.txt,application/x-ofx,text/csv';

/** Uploads a bank statement file, then shows how many lines are new and whether the balances match. */
export function StatementUploadCard({ account }: { account: FinanceAccount }) {
  const { upload } = useStatementMutations();
  // Credit card accounts start with the box ticked, others without it. The user can change it
  // before picking a file; the upload uses the value at that moment.
  const [invertSigns, setInvertSigns] = useState(account.type === 'credit_card');
  const [result, setResult] = useState<StatementUploadResult | null>(null);

  // Only the first file is used, even if several were dropped. An empty list, as after a cancelled
  // choice, gives `undefined` and nothing happens.
  function send([file]: readonly File[]) {
    if (!file) return;
    // Checked before anything is sent or cleared, so a file that is too large leaves the previous
    // result on screen. A file of exactly the maximum size is accepted.
    if (file.size > maxUploadBytes) {
      toast.error('Arquivo muito grande (máximo 2 MB). Exporte um período menor.');
      return;
    }
    // Removes the old result before the new upload starts. Otherwise its numbers would stand
    // beside a running upload, or remain after a failed one as if they belonged to it.
    setResult(null);
    upload.mutate(
      { accountId: account.id, file, invertSigns },
      {
        // The toast passes, while the stored answer stays in the card. A file with no new lines is
        // still a success, so it gets a neutral toast rather than an error.
        onSuccess: (answer) => {
          setResult(answer);
          if (answer.imported > 0) {
            toast.success(
              countLabel(answer.imported, 'linha nova importada', 'linhas novas importadas'),
            );
          } else {
            toast('Nada novo neste arquivo', {
              description: 'Essas linhas já tinham sido importadas.',
            });
          }
        },
      },
    );
  }

  return (
    <Card>
      <CardBody className="grid grid-cols-1 gap-4">
        <header>
          <h2 className="text-title font-semibold">Importar extrato</h2>
          <p className="text-label text-ink-2">OFX ou CSV exportado pelo banco, até 2 MB.</p>
        </header>
        <DropZone isReading={upload.isPending} onFiles={send} />
        <Checkbox
          checked={invertSigns}
          onCheckedChange={setInvertSigns}
          label="Fatura de cartão: inverter sinais"
          description="Marque se o arquivo mostra as compras como valores positivos."
        />
        {result && <UploadResult result={result} balanceCents={account.balanceCents} />}
      </CardBody>
    </Card>
  );
}

interface DropZoneProps {
  isReading: boolean;
  onFiles: (files: readonly File[]) => void;
}

function DropZone({ isReading, onFiles }: DropZoneProps) {
  const input = useRef<HTMLInputElement>(null);
  const [isOver, dropHandlers] = useFileDrop(onFiles, isReading);
  return (
    <>
      <button
        type="button"
        {...dropHandlers}
        disabled={isReading}
        onClick={() => input.current?.click()}
        className={cx(
          'grid justify-items-center gap-1 rounded-xl border-2 border-dashed px-4 py-6 text-center transition-colors duration-fast',
          isOver ? 'border-primary bg-primary-soft' : 'border-control hover:bg-surface-2',
        )}
      >
        <span aria-hidden="true" className="mb-1 text-primary-strong [&>svg]:size-7">
          {isReading ? <Spinner /> : <FileArrowUp />}
        </span>
        <span role="status" className="font-semibold">
          {isReading ? 'Lendo o extrato...' : 'Arraste o arquivo aqui'}
        </span>
        <span className="text-label text-ink-2">ou toque para escolher</span>
      </button>
      <FileInput ref={input} aria-label="Arquivo do extrato" accept={accepted} onPick={onFiles} />
    </>
  );
}

interface UploadResultProps {
  result: StatementUploadResult;
  /** Current balance of the account, calculated from the store's own records. */
  balanceCents: number;
}

function UploadResult({ result, balanceCents }: UploadResultProps) {
  // Decides how a difference is explained. A balance dated today, or without a date, is followed
  // by a hint at the pending lines; one dated '2025-03-31' on a later day gets the bare
  // difference.
  const today = useToday();
  const { imported, duplicates, bank, warnings } = result;
  // A bank balance of 9000 against 10000 in the account gives 1000, shown without a direction. The
  // 0 for a missing bank balance is never displayed, because the whole paragraph is left out when
  // that balance is null.
  const difference = Math.abs((bank.balanceCents ?? 0) - balanceCents);
  // If the bank's balance is from an earlier day, the difference may also come from later movements, which the file
  // doesn't contain. The pending lines then explain only a part of the difference.
  const isOfToday = bank.balanceDate === null || bank.balanceDate === today;
  // The first part is always a text, even for 0 new lines. The second is `false` when there are no
  // duplicates.
  const lines = [
    imported === 0 ? 'Nenhuma linha nova' : countLabel(imported, 'linha nova', 'linhas novas'),
    duplicates > 0 && countLabel(duplicates, 'já importada', 'já importadas'),
  ];

  return (
    <div className="grid gap-1.5 rounded-lg bg-surface-2 px-3.5 py-3 text-label wrap-anywhere">
      <p className="font-semibold">{joined(' · ', lines)}</p>
      {bank.balanceCents !== null && (
        <p className="text-ink-2">
          Saldo no banco{bank.balanceDate && ` em ${formatDayMonthYear(bank.balanceDate)}`}:{' '}
          <Amount cents={bank.balanceCents} ticker={false} />. No Torvi hoje:{' '}
          <Amount cents={balanceCents} ticker={false} />.{' '}
          {difference === 0 ? (
            'Os saldos batem.'
          ) : (
            <>
              Diferença de <Amount cents={difference} ticker={false} />
              {isOfToday ? ': as linhas a conciliar mostram de onde ela vem.' : '.'}
            </>
          )}
        </p>
      )}
      {warnings.map((warning) => (
        <p key={warning} className="text-warning">
          {warning}
        </p>
      ))}
    </div>
  );
}
