/*
 * Shows the state of the AI summary: loading, failed, unavailable, or ready with its
 * recommendations. `AiSummaryCard` sorts out the first three from the query it is given and hands
 * over to `Summary` only when the AI is available. `Summary` then starts new analyses and combines
 * the heading, the list and the button. The query belongs to the parent, which also uses it for
 * its layout.
 */
import type { AiSummary } from '@torvi/contracts';
import { Button, Card, Eyebrow, ListSkeleton, Notice, Skeleton } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useNow } from '#core/browser/useNow.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowsClockwise from '~icons/ph/arrows-clockwise';
import ShieldCheck from '~icons/ph/shield-check';
import Sparkle from '~icons/ph/sparkle-fill';
import { type useAiSummary, useGenerateAiSummary } from '../api/aiSummary.ts';
import { generatedAtText } from '../shared/updatedAtText.ts';
import { generateNotice } from './generateNotice.ts';
import { Recommendation } from './Recommendation.tsx';

/**
 * Added to the message when loading failed, and when the AI is unavailable without giving a
 * reason.
 */
const othersWork = 'Os outros números da inteligência continuam funcionando.';

interface AiSummaryCardProps {
  query: ReturnType<typeof useAiSummary>;
  /** Whether the shop has no sales to analyse yet. The button that starts an analysis is then less prominent. */
  hasNoSales: boolean;
}

/** Shows the AI's recommendations, or why there are none. */
export function AiSummaryCard({
  query: { data, isPending, refetch },
  hasNoSales,
}: AiSummaryCardProps) {
  // Must come before the check for `data`, which is also missing while loading; otherwise the
  // error would show up first.
  if (isPending) {
    return (
      <Card>
        <ListSkeleton rows={3} avatar={false} />
      </Card>
    );
  }
  // Loading is over, but there is nothing to show. Data that is present is shown without looking
  // at the query's error, so this branch is only for having none at all.
  if (!data) {
    return (
      <NoSummary>
        <p>Não foi possível carregar o resumo agora. {othersWork}</p>
        <Button
          variant="outline"
          size="sm"
          leftIcon={<ArrowsClockwise />}
          onClick={() => void refetch()}
          className="mt-3"
        >
          Tentar de novo
        </Button>
      </NoSummary>
    );
  }
  // `||` instead of `??`, so that an empty message is replaced by the general text too.
  if (!data.available) {
    return <NoSummary>{data.message || `A IA não está disponível agora. ${othersWork}`}</NoSummary>;
  }
  // A component of its own, because its hook for generating may not be called after the early
  // returns above.
  return <Summary summary={data.summary} hasNoSales={hasNoSales} />;
}

const AiEyebrow = () => (
  <Eyebrow>
    <Sparkle aria-hidden="true" className="size-4 text-primary-strong" /> Resumo da IA
  </Eyebrow>
);

/**
 * Frame shared by the failed and the unavailable state. The children sit in a `div` because they
 * can be plain text or a paragraph with a button.
 */
function NoSummary({ children }: { children: ReactNode }) {
  return (
    <Card className="grid gap-2 px-4 py-4 text-ink-2 text-label sm:px-5">
      <AiEyebrow />
      <div className="text-pretty">{children}</div>
    </Card>
  );
}

/**
 * `summary` can be missing although the AI is available: no analysis has been made yet. The texts
 * and the button then invite the user to start the first one.
 */
function Summary({
  summary,
  hasNoSales,
}: Pick<AiSummary, 'summary'> & Pick<AiSummaryCardProps, 'hasNoSales'>) {
  // `isRunning` swaps the list for placeholders and sets the button to loading. The heading and
  // its date still describe the previous summary meanwhile.
  const { generate, isRunning, error } = useGenerateAiSummary();
  // The notice stands above the button and leaves the list in place, so earlier recommendations
  // stay readable after a failed attempt.
  const notice = generateNotice(error);
  return (
    <Card className="divide-y divide-line">
      <Intro summary={summary} />
      {isRunning ? <RowsToCome /> : <Advised summary={summary} />}
      <div className="grid gap-3 px-4 py-4 sm:px-5">
        {notice && (
          <Notice role="status" tone={notice.tone}>
            {notice.text}
          </Notice>
        )}
        <div className="flex gap-x-4 gap-y-3 max-sm:flex-col sm:items-center">
          <Button
            variant={hasNoSales ? 'outline' : 'primary'}
            loading={isRunning}
            onClick={generate}
          >
            {isRunning
              ? 'Analisando os números...'
              : summary
                ? 'Gerar nova análise'
                : 'Gerar análise agora'}
          </Button>
          <p className="flex max-w-80 gap-2 text-caption text-pretty text-ink-3">
            <ShieldCheck aria-hidden="true" className="size-4 shrink-0" />
            Só vão números da loja. Nomes e contatos de clientes nunca saem daqui.
          </p>
        </div>
      </div>
    </Card>
  );
}

/**
 * Needs the session for the company's time zone, in which the time of the analysis is written.
 * `now` comes from a hook and is passed on, so the text is calculated from the given time.
 */
function Intro({ summary }: Pick<AiSummary, 'summary'>) {
  const { timezone } = useMe().company;
  const now = useNow();
  return (
    <header className="px-4 py-4 sm:px-5">
      <div className="flex flex-wrap items-center justify-between gap-x-4">
        <AiEyebrow />
        {summary && (
          <p className="text-caption text-ink-3">
            {generatedAtText(summary.generatedAt, timezone, now)}
          </p>
        )}
      </div>
      <h3 className="mt-2 font-semibold text-heading">
        {summary ? 'O que fazer nesta semana' : 'Peça uma análise da sua loja'}
      </h3>
      <p className="mt-1 text-ink-2 text-label text-pretty">
        {summary
          ? `Recomendações a partir das vendas dos últimos ${summary.periodDays} dias, da matriz, do estoque e dos pares.`
          : 'A IA lê os números da loja e devolve até 5 recomendações, cada uma com o porquê e o que fazer.'}
      </p>
    </header>
  );
}

/**
 * Tells two empty cases apart: without a summary it lists examples of what an analysis covers,
 * while a summary with no recommendations is a result and says that nothing is urgent.
 */
function Advised({ summary }: Pick<AiSummary, 'summary'>) {
  if (!summary) {
    return (
      <ul className="list-inside list-disc space-y-1 px-4 py-4 text-label sm:px-5 marker:text-control">
        <li>O que repor antes de acabar</li>
        <li>Onde a margem está baixa</li>
        <li>Quais peças merecem vitrine</li>
      </ul>
    );
  }
  if (summary.recommendations.length === 0) {
    return (
      <p className="px-4 py-4 text-label text-pretty sm:px-5">
        A IA não encontrou nada urgente nos números de agora. Volte a pedir uma análise depois de
        mais vendas.
      </p>
    );
  }
  // Titles serve as keys, so they must differ within a summary. Places count from 1, in the order
  // in which the recommendations arrive.
  return (
    <ol className="divide-y divide-line">
      {summary.recommendations.map((recommendation, index) => (
        <Recommendation
          key={recommendation.title}
          recommendation={recommendation}
          place={index + 1}
        />
      ))}
    </ol>
  );
}

/**
 * Always three rows, as the number of recommendations isn't known yet. The placeholders have no
 * text, so the label tells screen readers what is going on.
 */
function RowsToCome() {
  return (
    <div role="status" aria-label="Gerando a análise" className="divide-y divide-line">
      {[1, 2, 3].map((row) => (
        <div key={row} className="flex gap-3.5 px-4 py-3.5 sm:px-5">
          <Skeleton className="size-7 shrink-0 rounded-full" />
          <div className="grid h-17 grow content-around">
            <Skeleton className="h-4 w-2/3" />
            <Skeleton className="h-3 w-1/2" />
            <Skeleton className="h-3 w-1/3" />
          </div>
        </div>
      ))}
    </div>
  );
}
