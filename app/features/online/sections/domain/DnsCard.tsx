/*
 * Shows the DNS status of a saved domain, with a button that checks it again. DnsCard gets the
 * result of useDomainCheck as props, so it keeps no state and starts a check only through verify.
 * A verification date takes precedence over the message of the last check, which takes precedence
 * over the progress line. DnsSteps adds the instructions and the values to copy as long as there
 * is a check that isn't verified.
 */
import { type CustomDomainCheck, formatDate } from '@torvi/contracts';
import { Button, Field, Notice } from '@torvi/ui';
import { CopyField } from '#core/form/CopyField.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import type { useDomainCheck } from './useDomainCheck.ts';

/**
 * Follows the hook's return type, so the parent can spread the hook's result on the card.
 */
interface DnsCardProps extends ReturnType<typeof useDomainCheck> {
  /**
   * The saved domain, not the text being typed.
   */
  domain: string;
}

/** Shows whether the saved domain leads to the catalogue and, if not, which DNS records are missing. */
export function DnsCard({ domain, check, verifiedAt, isChecking, verify }: DnsCardProps) {
  // Needed for the time zone: the date is written in the company's, not the browser's.
  const { company } = useMe();
  // The status element is rendered even when it is empty, so that screen readers announce text
  // that arrives later.
  return (
    <SettingsCard
      title="Configuração do DNS"
      description={
        verifiedAt
          ? `Verificado em ${formatDate(verifiedAt, company.timezone)}`
          : 'Aponte o domínio para o catálogo no painel onde ele foi registrado.'
      }
      action={
        <Button
          variant="outline"
          size="sm"
          leftIcon={<ArrowClockwise />}
          loading={isChecking}
          onClick={verify}
        >
          Verificar
        </Button>
      }
    >
      <div role="status">
        {verifiedAt ? (
          <Notice tone="success" title="Domínio ativo">
            Seu catálogo abre em https://{domain}. O certificado de segurança (cadeado) é emitido
            automaticamente.
          </Notice>
        ) : check ? (
          <Notice tone="warning">{check.message}</Notice>
        ) : (
          isChecking && <p className="text-ink-2 text-label">Verificando o DNS de {domain}...</p>
        )}
      </div>
      {check && !check.verified && <DnsSteps check={check} />}
    </SettingsCard>
  );
}

function DnsSteps({ check }: { check: CustomDomainCheck }) {
  const { instructions, target, publicIp, found } = check;
  // CNAME values come first, then A values: one of the former and two of the latter give three
  // entries. If both lists are empty, the sentence about existing records is left out.
  const records = [
    ...found.cname.map((value) => `CNAME ${value}`),
    ...found.a.map((value) => `A ${value}`),
  ];
  // Each instruction is its own React key, so the steps must differ from each other.
  return (
    <>
      <ol className="grid list-decimal gap-1.5 pl-5 text-ink-2 text-label marker:font-semibold marker:text-ink">
        {instructions.map((step) => (
          <li key={step} className="wrap-anywhere">
            {step}
          </li>
        ))}
      </ol>
      <Field label="Destino do CNAME">
        {({ id }) => <CopyField id={id} label="Destino do CNAME" value={target} />}
      </Field>
      {publicIp && (
        <Field label="IP (registro A, para domínio sem www)">
          {({ id }) => <CopyField id={id} label="IP do registro A" value={publicIp} />}
        </Field>
      )}
      {records.length > 0 && (
        <p className="text-ink-2 text-label wrap-anywhere">
          Encontramos hoje: {records.join(', ')}.
        </p>
      )}
    </>
  );
}
