import { Component, type ReactNode } from 'react';
import { type Location, useLocation } from 'react-router';
import { dropFailedDraft } from '#core/navigation/interruptedWork.ts';
import { RouteErrorPage } from './RouteErrorPage.tsx';

interface ErrorBoundaryProps {
  /** Renders the error message in place of the failed content. Absent: a message that fills the whole page. */
  instead?: (onRetry: () => void) => ReactNode;
  children: ReactNode;
}

/** Shows an error message in place of a screen that has failed, until the user tries again or opens another page. */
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
 * Reloads the page after a retry has failed too. After a new release, files of the running version may be gone, and
 * some browsers never request a failed file again. If the server can't be reached, the page stays, because other parts
 * of it still work.
 */
async function startAppAnew() {
  const answer = await fetch('/index.html', { cache: 'no-store' }).catch(() => undefined);
  if (answer?.ok) location.reload();
}
