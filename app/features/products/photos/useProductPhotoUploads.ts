import { useEffect, useState } from 'react';
import { type PhotoList, type PhotoUploader, photoUploader } from './photoUploader.ts';

/** Uploads the photos of a form. When the form closes, uploads stop and unsaved photos are deleted. */
export function useProductPhotoUploads(list: PhotoList): PhotoUploader {
  const [{ uploader, follow, close }] = useState(photoUploader);
  useEffect(() => follow(list), [follow, list]);
  useEffect(() => close, [close]);
  return uploader;
}
