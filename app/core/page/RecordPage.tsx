import type { UseQueryResult } from '@tanstack/react-query';
import { Button, EmptyState, IlloOpenBox } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import { ApiError } from '../api/errors.ts';
import { useBackTarget } from '../navigation/useBackTarget.ts';
import { PageScaffold, type PageScaffoldProps } from './PageScaffold.tsx';

interface RecordPageProps<Record> extends Pick<PageScaffoldProps, 'width'> {
  /** What `useOrder(useRecordId())` and its like give. */
  record: Pick<UseQueryResult<Record>, 'data' | 'error' | 'isEnabled'> & {
    refetch: () => unknown;
  };
  /** What kind of record it is: the title while there is none to show. */
  title: string;
  /** The title while it is on its way, where that is another one. */
  titleWhileLoading?: string | undefined;
  /** The page above. */
  back: string;
  skeleton: ReactNode;
  /** Keeps the place of what the page has under its title, such as tabs. */
  headerSkeleton?: ReactNode;
  /** `mayReturn` for what comes back when somebody undoes its deletion: looking again is offered. */
  missing: { title: string; description: string; mayReturn?: boolean };
  /** The title of every other failure. */
  failed: string;
  /** The title where the user may not see it. */
  denied?: string | undefined;
  /** What the button to the page above says, such as "Ver produtos". Where trying again may help, it comes second. */
  wayOut?: string | undefined;
  children: (record: Record) => ReactNode;
}

/**
 * The page of one record that the address names, in whatever state it is. A record that is on screen stays
 * there when it can't be read again, unless the user may no longer see it.
 */
export function RecordPage<Record>({
  record: { data, error, isEnabled, refetch },
  title,
  titleWhileLoading = title,
  back,
  width = 'xl',
  skeleton,
  headerSkeleton,
  missing,
  failed,
  denied = failed,
  wayOut,
  children,
}: RecordPageProps<Record>) {
  const backWhileLoading = useBackTarget(back);
  const status = error instanceof ApiError ? error.status : 0;
  if (data !== undefined && status !== 403) return children(data);
  // Nothing is asked when the address can name no record.
  if (isEnabled && !error) {
    return (
      <div aria-busy="true" className="contents">
        <PageScaffold
          title={titleWhileLoading}
          back={backWhileLoading}
          width={width}
          header={headerSkeleton}
        >
          {skeleton}
        </PageScaffold>
      </div>
    );
  }

  const isMissing = !error || status === 404;
  const retryMayHelp = !isMissing && status !== 403;
  const canRetry = retryMayHelp || (status === 404 && missing.mayReturn);
  const reason = error instanceof ApiError ? error.message : 'Confira sua conexão e tente de novo.';
  return (
    <PageScaffold title={title} back={back} width={width}>
      <EmptyState
        isFailure
        illustration={<IlloOpenBox />}
        title={isMissing ? missing.title : status === 403 ? denied : failed}
        description={isMissing ? missing.description : reason}
        actions={
          (canRetry || wayOut) && (
            <>
              {canRetry && (
                <Button
                  variant={retryMayHelp ? 'primary' : 'outline'}
                  leftIcon={<ArrowClockwise />}
                  onClick={() => refetch()}
                >
                  Tentar de novo
                </Button>
              )}
              {wayOut && (
                <Button asChild variant={retryMayHelp ? 'outline' : 'primary'}>
                  <Link to={back} replace>
                    {wayOut}
                  </Link>
                </Button>
              )}
            </>
          )
        }
      />
    </PageScaffold>
  );
}
