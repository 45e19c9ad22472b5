import type { UseQueryResult } from '@tanstack/react-query';
import { Button, EmptyState, IlloOpenBox } from '@torvi/ui';
import type { ReactNode } from 'react';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import { ApiError } from '../api/errors.ts';
import { useBackTarget } from '../navigation/useBackTarget.ts';
import { PageScaffold, type PageScaffoldProps } from './PageScaffold.tsx';

interface RecordPageProps<Record> extends Pick<PageScaffoldProps, 'width'> {
  /** What `useOrder(useRecordId())` and its like give. */
  record: Pick<UseQueryResult<Record>, 'data' | 'error' | 'isFetching' | 'refetch'>;
  /** What kind of record it is: the title while there is none to show. */
  title: string;
  /** The page above. */
  back: string;
  skeleton: ReactNode;
  missing: { title: string; description: string };
  /** The title where the user may not see it. */
  denied: string;
  /** The title of every other failure. */
  failed: string;
  children: (record: Record) => ReactNode;
}

/**
 * The page of one record that the address names, in whatever state it is. A record that is on screen stays
 * there when it can't be read again.
 */
export function RecordPage<Record>({
  record,
  title,
  back,
  width = 'xl',
  skeleton,
  missing,
  denied,
  failed,
  children,
}: RecordPageProps<Record>) {
  const backWhileLoading = useBackTarget(back);
  const { data, error, isFetching, refetch } = record;
  if (data !== undefined) return children(data);
  if (isFetching && !error) {
    return (
      <PageScaffold title="Carregando..." back={backWhileLoading} width={width}>
        {skeleton}
      </PageScaffold>
    );
  }

  const status = error instanceof ApiError ? error.status : 0;
  // Without an error nothing was asked, since the address can name no record.
  const isMissing = !error || status === 404;
  const isFinal = isMissing || status === 403;
  const reason = error instanceof ApiError ? error.message : 'Confira sua conexão e tente de novo.';
  return (
    <PageScaffold title={title} back={back} width={width}>
      <EmptyState
        illustration={<IlloOpenBox />}
        title={isMissing ? missing.title : status === 403 ? denied : failed}
        description={isMissing ? missing.description : reason}
        actions={
          !isFinal && (
            <Button
              variant="outline"
              leftIcon={<ArrowClockwise />}
              loading={isFetching}
              onClick={() => refetch()}
            >
              Tentar de novo
            </Button>
          )
        }
      />
    </PageScaffold>
  );
}
