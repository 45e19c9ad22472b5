import { useEffect, useState } from 'react';
import { type PhotoList, type PhotoUploader, photoUploader } from './photoUploader.ts';

/** The photo uploads of one form, which end with it. */
export function useProductPhotoUploads(list: PhotoList): PhotoUploader {
  const [{ uploader, follow, close }] = useState(photoUploader);
  useEffect(() => follow(list), [follow, list]);
  useEffect(() => close, [close]);
  return uploader;
}
