import { pageOutlines } from '#core/page/RouteSkeleton.tsx';
import { FinanceLayout, type FinanceLayoutProps } from './FinanceLayout.tsx';

interface SectionSkeletonProps extends Pick<FinanceLayoutProps, 'tab' | 'width'> {
  variant?: keyof typeof pageOutlines;
}

/** A section whose code is on its way. The others stay within reach, and nothing jumps when it comes. */
export const SectionSkeleton = ({ variant = 'list', ...page }: SectionSkeletonProps) => (
  <FinanceLayout {...page}>{pageOutlines[variant]}</FinanceLayout>
);
