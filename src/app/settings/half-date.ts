import { ElementRef, inject } from '@angular/core';

import { MessageService } from '@shell/page/message.service';

/**
 * Gives what says, before a save, whether half a date or time stands in a field of the component, and
 * tells the user. To the page, such a field is an empty one.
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
