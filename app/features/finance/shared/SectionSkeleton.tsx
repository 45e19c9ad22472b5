import { pageOutlines } from '#core/page/RouteSkeleton.tsx';
import { FinanceLayout, type FinanceLayoutProps } from './FinanceLayout.tsx';

interface SectionSkeletonProps extends Pick<FinanceLayoutProps, 'tab' | 'width'> {
  variant?: keyof typeof pageOutlines;
}

/** Placeholder while the code of a finance page loads. The tabs of the other sections already work. */
export const SectionSkeleton = ({ variant = 'list', ...page }: SectionSkeletonProps) => (
  <FinanceLayout {...page}>{pageOutlines[variant]}</FinanceLayout>
);
