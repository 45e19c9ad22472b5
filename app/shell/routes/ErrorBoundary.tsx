import { Component, type ReactNode } from 'react';
import { type Location, useLocation } from 'react-router';
import { dropFailedDraft } from '#core/form/interruptedWork.ts';
import { RouteErrorPage } from './RouteErrorPage.tsx';

interface ErrorBoundaryProps {
  /** What is drawn in place of what has failed. By itself it takes the whole page. */
  instead?: (onRetry: () => void) => ReactNode;
  children: ReactNode;
}

/** Shows that a screen has failed, until it works or another address is opened. */
export function ErrorBoundary(props: ErrorBoundaryProps) {
  return <Boundary {...props} location={useLocation()} />;
}

interface BoundaryProps extends ErrorBoundaryProps {
  location: Location;
}

interface BoundaryState {
  location: Location;
  hasFailed: boolean;
  isRetry: boolean;
}

class Boundary extends Component<BoundaryProps, BoundaryState> {
  override state: BoundaryState = startAt(this.props.location);

  static getDerivedStateFromError = () => ({ hasFailed: true });

  static getDerivedStateFromProps({ location }: BoundaryProps, state: BoundaryState) {
    return location === state.location ? null : startAt(location);
  }

  override componentDidCatch() {
    dropFailedDraft();
    if (this.state.isRetry) void startAppAnew();
  }

  readonly retry = () => this.setState({ hasFailed: false, isRetry: true });

  override render() {
    const { children, instead = () => <RouteErrorPage /> } = this.props;
    return this.state.hasFailed ? instead(this.retry) : children;
  }
}

const startAt = (location: Location) => ({ location, hasFailed: false, isRetry: false });

/**
 * After a deployment the files of the running version may be gone, and some browsers never ask again for a
 * file that failed once. Without an answer the page stays as it is: what works of it still does.
 */
async function startAppAnew() {
  const answer = await fetch('/index.html', { cache: 'no-store' }).catch(() => undefined);
  if (answer?.ok) location.reload();
}
