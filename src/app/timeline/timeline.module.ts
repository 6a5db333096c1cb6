/*
 * Declares the timeline's navigation entry and binds the addresses of its pages to components.
 * `TIMELINE_FEATURE` goes into each route through `featurePage`, along with a path, a loader and,
 * for some pages, options for going back. The components come in through dynamic `import()`, so
 * their code is fetched apart from this module. `TimelineModule` finally hands the list of routes
 * to the router.
 */
import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

import { CoreModule } from '@core/core.module';
import { Feature } from '@shell/frame/features/feature.model';
import { featurePage } from '@shell/frame/features/feature-page';

/**
 * The attachment service passes this same object when it registers its picker, so a change here
 * reaches beyond the routes.
 */
export const TIMELINE_FEATURE: Feature = {
  settingKey: 'EXTENSIONS_ZENTORY_TIMELINE',
  navigationItem: {
    id: 'zentory_timeline',
    i18n_key: 'item.timeline',
    routingPath: '/timeline/',
    icon: 'timeline_outline.svg',
    ordering: 39,
    count: null,
  },
  // Resolves to the whole module with its `start` export, while the page loaders below each pick
  // one component.
  load: () => import('./timeline.start'),
};

/**
 * Shared by `timeline-create` and `timeline-edit/:id`, so one component has to serve both a new
 * timeline and an existing one.
 */
const timelineEditor = () =>
  import('./setup/timeline-editor/timeline-create-edit.component').then(
    (file) => file.TimelineCreateEditComponent,
  );
const resourceEditor = () =>
  import('./setup/resource-editor/resource-create-edit.component').then(
    (file) => file.ResourceCreateEditComponent,
  );

// The way back leads to no editor: what it held may be sent, or deleted.
const EVENTS = { target: 'events', ignoreBack: true };
const RESOURCES = { target: 'resources', ignoreBack: true };

/**
 * The router tries these in order and takes the first match. An address such as
 * `timeline/detail/5` loads the same component as `timeline`, with 5 as its `id` parameter.
 */
const routes: Routes = [
  featurePage(TIMELINE_FEATURE, 'timeline-create', 1, timelineEditor, EVENTS),
  featurePage(TIMELINE_FEATURE, 'timeline-edit/:id', 2, timelineEditor, EVENTS),
  featurePage(TIMELINE_FEATURE, 'resource-create', 1, resourceEditor, RESOURCES),
  featurePage(TIMELINE_FEATURE, 'resource-create/:id', 2, resourceEditor, RESOURCES),
  featurePage(TIMELINE_FEATURE, 'booking-create', 1, () =>
    import('./booking/booking-create.component').then((file) => file.BookingCreateComponent),
  ),
  featurePage(
    TIMELINE_FEATURE,
    'timeline-resource-detail/:id',
    2,
    () =>
      import('./detail/resource-detail/resource-detail.component').then(
        (file) => file.ResourceDetailComponent,
      ),
    // The user may come from the booking form and go back to it. Otherwise the form would then stay
    // a step, and "back" would lead to it even after the booking.
    { ignoreBack: true },
  ),
  featurePage(TIMELINE_FEATURE, 'timeline', 0, () =>
    import('./overview/timeline-overview.component').then((file) => file.TimelineOverviewComponent),
  ),
  featurePage(TIMELINE_FEATURE, 'timeline/detail/:id', 0, () =>
    import('./overview/timeline-overview.component').then((file) => file.TimelineOverviewComponent),
  ),
  featurePage(
    TIMELINE_FEATURE,
    'event-create',
    0,
    () => import('./event-editor/event-create.component').then((file) => file.EventCreateComponent),
    { ignoreBack: true },
  ),
  featurePage(TIMELINE_FEATURE, 'timeline-settings', undefined, () =>
    import('./menu/settings/timeline-settings.component').then(
      (file) => file.TimelineSettingsComponent,
    ),
  ),
];

/**
 * `forChild` adds the routes without providing the router itself a second time.
 */
@NgModule({
  imports: [
    RouterModule.forChild(routes),
    CoreModule.forChild({ navigation_items: [] }, TimelineModule),
  ],
})
export class TimelineModule {}
