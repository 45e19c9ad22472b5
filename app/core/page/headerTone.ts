import { createContext, useContext } from 'react';

/** Headers are paper on the desktop layout and ink on narrow ones. */
type HeaderTone = 'light' | 'dark';

export const HeaderToneContext = createContext<HeaderTone>('dark');
export const useHeaderTone = () => useContext(HeaderToneContext);
