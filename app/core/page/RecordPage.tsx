import type { UseQueryResult } from '@tanstack/react-query';
import { Button, EmptyState, IlloOpenBox } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import ArrowClockwise from '~icons/ph/arrow-clockwise';
import { ApiError } from '../api/errors.ts';
import { useBackTarget } from '../navigation/useBackTarget.ts';
import { PageScaffold, type PageScaffoldProps } from './PageScaffold.tsx';

interface RecordPageProps<Record> extends Pick<PageScaffoldProps, 'width'> {
  /** Result of a query hook such as `useOrder(useRecordId())`. */
  record: Pick<UseQueryResult<Record>, 'data' | 'error' | 'isEnabled'> & {
    refetch: () => unknown;
  };
  /** Title of the page while there is no record to show, usually the kind of record. */
  title: string;
  /** Title of the page while the record loads. Absent: `title`. */
  titleWhileLoading?: string | undefined;
  /** Path of the parent page. */
  back: string;
  skeleton: ReactNode;
  /** Placeholder for what the page has below its title, such as tabs. */
  headerSkeleton?: ReactNode;
  /**
   * Message for a record that doesn't exist. `mayReturn`: its deletion can be undone, so there is a button to try
   * again.
   */
  missing: { title: string; description: string; mayReturn?: boolean };
  /** Title of the message for all other failures. */
  failed: string;
  /** Title of the message for users without permission. Absent: `failed`. */
  denied?: string | undefined;
  /** Label of the button to the parent page, such as "Ver produtos". Absent: there is no such button. */
  wayOut?: string | undefined;
  children: (record: Record) => ReactNode;
}

/**
 * Shows the page of the record whose id is in the URL. In its place, shows a placeholder while the record loads, an
 * error, or a message that the record doesn't exist. If loading the record again fails, the page stays on screen,
 * unless the user has lost the permission.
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
  // The query is disabled when the URL has no valid record id. The record then counts as missing.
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
