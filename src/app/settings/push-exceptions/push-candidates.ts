/*
 * Builds one list of possible push exceptions from the user's chats and channels, the chats first.
 * Each source is held back until it has a list; from then on, a change in either builds the whole
 * list again. The exported function and its helper for the channels call inject, so they must run
 * in an injection context, such as a field initializer. The chat feature and the request for
 * channels start only on subscription.
 */
import { inject } from '@angular/core';
import { combineLatest, concatWith, defer, EMPTY, filter, map, Observable, switchMap } from 'rxjs';

import { ChatRecord } from '@chat/chat.model';
import { CHAT_FEATURE } from '@chat/chat.module';
import { chatName } from '@chat/chats/chat-people';
import { PushException } from '@core/account/account.model';
import { ProfileService } from '@core/account/profile.service';
import { ApiService } from '@core/server/api.service';
import { expectReply } from '@core/server/expect-reply';
import { NewsChannelService } from '@news/channels/news-channel.service';
import { NewsChannel } from '@news/news.model';
import { FeatureService } from '@shell/frame/features/feature.service';
import { RequestModuleDataService } from '@shell/frame/features/request-module-data.service';
import { PersonNamePipe } from '@shell/widgets/people/person-name.pipe';
import { PushCandidate } from './push-exception-row.component';

/** Every chat and every channel of the user, as the exception that it could have. */
export function pushCandidates$(): Observable<readonly PushCandidate[]> {
  const featureService = inject(FeatureService);
  const moduleData = inject(RequestModuleDataService);
  const ownId = inject(ProfileService).account?.id;
  const names = inject(PersonNamePipe);
  // The chats are read once the start of their feature has emitted. Null means that there is no
  // list yet and is skipped; an empty list passes, so a user without chats still gets their
  // channels.
  const chats$ = defer(() => featureService.start(CHAT_FEATURE)).pipe(
    switchMap(() => moduleData.chats$ as Observable<readonly ChatRecord[] | null>),
    filter(Boolean),
  );
  return combineLatest([chats$, channels$()]).pipe(
    map(([chats, channels]) => [
      ...chats.map((chat) =>
        candidate({
          type: 'chat',
          id: chat.id,
          title: chat.title || chatName(chat, ownId, names),
          additional_info: chat.category,
        }),
      ),
      ...channels.map(({ id, name, is_hideable }) =>
        candidate({
          type: 'channel',
          id,
          title: name,
          additional_info: is_hideable ? 'is_hideable' : '',
        }),
      ),
    ]),
  );
}

/**
 * The channels that the news have loaded. If there are none yet, they are requested here, so that
 * the panel hears of a failure.
 */
function channels$(): Observable<readonly NewsChannel[]> {
  // Both services are fetched outside defer, whose callback runs on subscription, when inject may
  // no longer work.
  const apiService = inject(ApiService);
  const held$ = inject(NewsChannelService).channels$;
  // If a list is held, EMPTY completes at once and held$ takes over. Otherwise the reply comes
  // first and held$ follows when it has a list. An error ends the stream before held$ is reached,
  // which is how the subscriber learns of it.
  return defer(() =>
    held$.value
      ? EMPTY
      : apiService.get$('/news/channels').pipe(expectReply<readonly NewsChannel[]>(Array.isArray)),
  ).pipe(concatWith(held$.pipe(filter(Boolean))));
}

/**
 * It has no id, as the server gives one only to a stored exception. The switch starts as on.
 */
function candidate(object_info: PushException['object_info']): PushCandidate {
  return { is_message_enabled: true, category: 'push', object_info };
}
