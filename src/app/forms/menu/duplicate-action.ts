import { DestroyRef, inject, Signal, computed } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';

import { MenuAction } from '@shell/widgets/menu/action-menu/action-menu.component';
import { FormsRoutes, FormTemplateRow } from '../forms.model';
import { FormsService } from '../forms.service';
import { FormsDialogService } from '../forms-dialog.service';

/** The entry of a menu that copies the template and opens the settings of the copy. */
export function duplicateAction(form: () => FormTemplateRow): Signal<MenuAction> {
  const formsDialogService = inject(FormsDialogService);
  const router = inject(Router);
  const canCreate = toSignal(inject(FormsService).canCreate$);
  formsDialogService.formDuplicated$
    .pipe(takeUntilDestroyed())
    .subscribe(({ id }) => router.navigateByUrl(`/${FormsRoutes.formsEdit}/${id}`));
  // When the menu closes, the question that was asked from it closes, too.
  inject(DestroyRef).onDestroy(() => formsDialogService.dialogReset(false));
  return computed(() => ({
    key: 'template_action_duplicate',
    icon: 'form-create',
    isShown: canCreate(),
    run: () => formsDialogService.formDuplicate(form()),
  }));
}
