/**
 * Shows a validation message as an alert, or nothing without one.
 */
export function Fault({ children }: { children: string | undefined }) {
  return (
    children && (
      <p role="alert" className="font-medium text-caption text-danger">
        {children}
      </p>
    )
  );
}
