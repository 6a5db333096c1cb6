import { Component } from '@angular/core';

/** Writes a post. */
@Component({ selector: 'zen-base-create-post', template: '' })
export class CreatePostComponent {}
