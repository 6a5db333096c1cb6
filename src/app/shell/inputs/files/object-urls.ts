import { DestroyRef, inject } from '@angular/core';

/** Gives each chosen file one address under which it can be shown, for as long as the component lasts. */
export function objectUrls(): (file: File) => string {
  const urls = new Map<File, string>();
  inject(DestroyRef).onDestroy(() => urls.forEach((url) => URL.revokeObjectURL(url)));
  return (file) => {
    const url = urls.get(file) ?? URL.createObjectURL(file);
    urls.set(file, url);
    return url;
  };
}
