import { ElementRef, inject } from '@angular/core';

import { MessageService } from '@shell/page/message.service';

/**
 * Returns a check to call before saving. If a field of the component holds half a date or time, it
 * tells the user and returns true. The page itself can't tell such a field from an empty one.
 */
export function halfDateCheck(): () => boolean {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const messageService = inject(MessageService);
  return () => {
    const field = [...element.querySelectorAll('input')].find(({ validity }) => validity.badInput);
    if (field) {
      field.focus();
      messageService.tellProblem('create_post_settings.date_missing', 'news_channel');
    }
    return !!field;
  };
}
