import { Service } from '@angular/core';
import { Subject } from 'rxjs';

import { Place } from '@core/place';

/** The dark layer that the header draws behind a sheet or menu of a page. */
@Service()
export class ModalService {
  readonly modalActive$ = new Place(false);
  /** A tap on the layer: the page closes its sheet. */
  readonly modalClicked$ = new Subject<boolean>();

  get modalActive(): boolean {
    return this.modalActive$.value;
  }

  set modalActive(isActive: boolean) {
    this.modalActive$.next(isActive);
  }

  openModal(): void {
    this.modalActive = true;
  }

  closeModal(): void {
    this.modalActive = false;
  }
}
