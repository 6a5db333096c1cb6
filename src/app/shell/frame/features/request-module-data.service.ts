import { Service } from '@angular/core';
import { BehaviorSubject, Observable, Subject } from 'rxjs';

/** Lets a page ask a feature for data that it otherwise doesn't know. */
@Service()
export class RequestModuleDataService {
  /** The questions for the user's chats; the answer becomes the next value of each. */
  readonly requestChat = new Subject<BehaviorSubject<unknown>>();

  /** Asks for the user's chats. The first value is null; the list follows if somebody answers. */
  get chats$(): Observable<unknown> {
    const chats$ = new BehaviorSubject<unknown>(null);
    this.requestChat.next(chats$);
    return chats$;
  }
}
