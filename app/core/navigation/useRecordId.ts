import { useParams } from 'react-router';

const recordId = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** The id in the page's address. Nothing when it can't be one: such an address must not reach the server. */
export function useRecordId(): string | undefined {
  const { id } = useParams();
  return id && recordId.test(id) ? id : undefined;
}
