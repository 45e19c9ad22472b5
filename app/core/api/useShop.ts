import { useState } from 'react';
import { api } from './client.ts';

/**
 * The `api` of the store in which a screen was opened, for work that takes several calls: meanwhile another tab may
 * open another store.
 */
export const useShop = () => useState(api.here)[0];
