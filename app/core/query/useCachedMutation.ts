/** Changes something on the server. The app's error toast tells a failure, unless `meta` says `silent`. */
export { useMutation as useCachedMutation } from '@tanstack/react-query';
